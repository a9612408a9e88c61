import { notifierProvider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { openRtcEngineProvider } from '@/domain/rtc/openRtcEngineProvider'
import { accountProvider, authServiceProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { voicePlaybackProvider } from '@/domain/voice/voicePlaybackProvider'
import { callSpeaker } from '@/platform/callSpeaker'
import { hasCapturePermission, requestCapturePermission } from '@/platform/capturePermission'
import { isEmulator } from '@/platform/device'
import { keepScreenOn } from '@/platform/keepScreenOn'
import { lifecycle } from '@/platform/lifecycle'
import { nativeCallScreen } from '@/platform/nativeCallScreen'
import { nativeChannel } from '@/platform/nativeChannel'
import { openAppSettings } from '@/platform/openAppSettings'
import { onPageEnd } from '@/platform/pageEnd'
import { foregroundService } from '@/platform/rtc/foregroundService'
import { isNative } from '@/platform/shell'
import { CallService } from './CallService'
import { CallRecords } from './records/CallRecords'
import { Ringback } from './session/Ringback'

const pushes = nativeChannel('com.muv/push_vendor')

export const callServiceProvider = notifierProvider((ref) => {
  const calls = new CallService({
    api: ref.read(apiClientProvider),
    socket: ref.notifier(webSocketServiceProvider),
    openEngine: ref.read(openRtcEngineProvider),
    records: new CallRecords(),
    screen: nativeCallScreen,
    speaker: callSpeaker,
    lifecycle,
    capture: {
      has: hasCapturePermission,
      request: requestCapturePermission,
      openSettings: openAppSettings,
      needsForeground: isNative,
      release: foregroundService.stop,
    },
    ringback: new Ringback(),
    keepScreenOn,
    silenceVoices: () => ref.notifier(voicePlaybackProvider).stop(),
    silencePush: (callId) => pushes.invoke('silenceIncoming', { call_id: callId }),
    isEmulator,
  })
  const leave = () => void calls.hangUp()
  ref.onDispose(ref.notifier(authServiceProvider).leaving.add(leave))
  ref.onDispose(onPageEnd(leave))
  // Another account, or none, and nobody has said so before.
  ref.listen(accountProvider, leave)
  return calls
})
