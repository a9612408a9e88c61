import { roomsUrl } from '@/core/constants/hosts'
import { provider } from '@/core/container/provider'
import { type OpenRtcDriver, RtcFailure } from '@/platform/rtc/RtcDriver'
import { rtcDrivers } from '@/platform/rtc/rtcDrivers'
import type { OpenRtcEngine } from './RtcEngine'
import { RtcSession } from './RtcSession'

/** Fails where the browser carries no calls: nobody shall be called before that is known. */
export const openRtcDriverProvider = provider((): OpenRtcDriver => rtcDrivers(roomsUrl))

/** Calls and meetings open their sessions here, so that they never have the microphone at once. */
export const openRtcEngineProvider = provider((ref): OpenRtcEngine => {
  let session: RtcSession | undefined
  ref.onDispose(() => session?.end())
  return async (appId, events) => {
    if (session && !session.isOver) throw new RtcFailure('client', 'busy')
    const openDriver = ref.read(openRtcDriverProvider)
    const previous = session?.end()
    session = new RtcSession(async (gate) => {
      await previous
      return openDriver(appId.trim(), gate)
    }, events)
    return session
  }
})
