import { notifierFamily } from '@/core/container/provider'
import type { Ref } from '@/core/container/Ref'
import { openRtcEngineProvider } from '@/domain/rtc/openRtcEngineProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { voicePlaybackProvider } from '@/domain/voice/voicePlaybackProvider'
import { callSpeaker } from '@/platform/callSpeaker'
import { hasCapturePermission, requestCapturePermission } from '@/platform/capturePermission'
import { keepScreenOn } from '@/platform/keepScreenOn'
import { lifecycle } from '@/platform/lifecycle'
import { onNextTouch } from '@/platform/onNextTouch'
import { followMeeting } from './followMeeting'
import { switchMemory } from './media/switchMemory'
import { meetingServiceProvider } from './meetingServiceProvider'
import { meetingSessionProvider } from './meetingSessionProvider'
import { OpenMeeting } from './OpenMeeting'

/** A page follows its meeting only once it is drawn; milliseconds. */
const RELEASE_AFTER_MS = 300

/** The meeting of a page; microphone and camera are let go with the page. */
export const openMeetingProvider = notifierFamily(
  (ref, meetingId: string) => {
    const account = ref.watch(accountProvider)
    const meeting = new OpenMeeting(meetingId, account, {
      server: ref.read(meetingServiceProvider),
      session: ref.notifier(meetingSessionProvider),
      device: {
        openEngine: ref.read(openRtcEngineProvider),
        lifecycle,
        capture: { has: hasCapturePermission, request: requestCapturePermission },
        switches: switchMemory(meetingId),
        beginTalk: () => beginTalk(ref),
        onNextTouch,
      },
    })
    if (account) {
      ref.onDispose(followMeeting(meeting, ref.notifier(webSocketServiceProvider)))
      void meeting.load()
    }
    return meeting
  },
  { releaseAfter: RELEASE_AFTER_MS },
)

/** The screen stays on, no voice note plays into the meeting, and a phone is loud. */
function beginTalk(ref: Ref): () => void {
  const letScreenSleep = keepScreenOn()
  void ref.notifier(voicePlaybackProvider).stop()
  if (!callSpeaker.canChoose()) return letScreenSleep
  const report = (error: unknown) => console.debug('[Meeting] audio route error:', String(error))
  callSpeaker.setLoud(true).catch(report)
  return () => {
    letScreenSleep()
    callSpeaker.release().catch(report)
  }
}
