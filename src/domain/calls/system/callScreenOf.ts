import { localized } from '@/core/i18n/localized'
import type { JsonObject } from '@/core/utils/json'
import { defaultAppDisplayName } from '@/domain/serverSettings/SystemSettings'
import type { NativeCall } from '@/platform/nativeCallScreen'
import type { CallInfo } from '../CallInfo'
import { callTexts } from '../callTexts'
import { nativeCallUuid } from './nativeCallUuid'

const RINGING_MS = 30_000

/** What the system's call screen shows of a call. */
export function callScreenOf(call: CallInfo): NativeCall {
  return {
    id: nativeCallUuid(call.callId),
    callerName: call.callerName,
    handle: call.callerName,
    appName: defaultAppDisplayName,
    avatar: call.callerAvatar,
    type: call.callType === 'video' ? 1 : 0,
    durationMs: RINGING_MS,
    acceptText: localized(callTexts.answer),
    declineText: localized(callTexts.decline),
    extra: invitationOf(call),
    android: {
      isCustomNotification: true,
      isFullScreen: true,
      showsLogo: false,
      showsCallId: false,
      ringtone: 'system_ringtone_default',
      backgroundColor: '#5865F2',
      actionColor: '#4CAF50',
      textColor: '#FFFFFF',
      channelName: localized(callTexts.incomingChannel),
    },
    ios,
  }
}

/** The call as it was announced; it comes back with every event of the screen. */
function invitationOf(call: CallInfo): JsonObject {
  return {
    type: 'incoming_call',
    call_id: call.callId,
    callId: call.callId,
    channel_name: call.channelName,
    caller_id: call.callerId,
    caller_name: call.callerName,
    caller_avatar: call.callerAvatar ?? '',
    call_type: call.callType,
    is_video: call.callType === 'video',
    ...(call.remoteRtcUserId && { remote_rtc_user_id: call.remoteRtcUserId }),
  }
}

const ios = {
  icon: 'CallKitLogo',
  handleType: 'generic',
  supportsVideo: true,
  maximumCallGroups: 2,
  maximumCallsPerCallGroup: 1,
  audioSession: { mode: 'default', isActive: false, sampleRate: 44_100, bufferSeconds: 0.005 },
  configuresAudioSession: false,
  supportsDtmf: true,
  supportsHolding: true,
  supportsGrouping: false,
  supportsUngrouping: false,
  ringtone: 'system_ringtone_default',
}
