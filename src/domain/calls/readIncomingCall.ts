import type { JsonObject } from '@/core/utils/json'
import { withoutDirectionSigns } from '@/core/utils/writingDirection'
import { ApiConfig } from '@/domain/api/ApiConfig'
import type { CallInfo } from './CallInfo'
import { callIdOf, isYes, trimmedText } from './callSignal'

/** Nothing when it does not say which call it is, or who calls. The name may be empty. */
export function readIncomingCall(signal: JsonObject): CallInfo | undefined {
  const callId = callIdOf(signal)
  const channelName = trimmedText(signal.channel_name)
  const callerId = trimmedText(signal.caller_id)
  const callerName = signal.caller_name ?? signal.title
  if (!callId || !channelName || !callerId || callerName == null) return undefined
  const isVideo = signal.call_type === 'video' || isYes(signal.is_video)
  return {
    callId,
    channelName,
    callerId,
    callerName: withoutDirectionSigns(trimmedText(callerName)),
    callerAvatar: ApiConfig.getMediaUrl(trimmedText(signal.caller_avatar)) || undefined,
    callType: isVideo ? 'video' : 'voice',
    isOutgoing: false,
    startTime: new Date(),
    remoteRtcUserId: trimmedText(signal.remote_rtc_user_id) || undefined,
  }
}
