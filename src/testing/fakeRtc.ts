import { vi } from 'vitest'
import type { OpenRtcDriver, RtcDriver, RtcDriverEvents } from '@/platform/rtc/RtcDriver'

export type FakeRtcDriver = ReturnType<typeof fakeDriver>

function fakeDriver(appId: string, events: RtcDriverEvents) {
  return {
    appId,
    events,
    join: vi.fn<RtcDriver['join']>(async () => {}),
    leave: vi.fn<RtcDriver['leave']>(async () => {}),
    renew: vi.fn<RtcDriver['renew']>(async () => {}),
    dispose: vi.fn<RtcDriver['dispose']>(),
    setMicrophone: vi.fn<RtcDriver['setMicrophone']>(async () => {}),
    setCamera: vi.fn<RtcDriver['setCamera']>(async () => {}),
    switchCamera: vi.fn<RtcDriver['switchCamera']>(async () => {}),
    video: vi.fn<RtcDriver['video']>(() => undefined),
  }
}

/**
 * Carries nothing; a test plays the room. Put it below the sessions:
 * `override(openRtcDriverProvider, rtc.openDriver)`.
 */
export function fakeRtc() {
  const drivers: FakeRtcDriver[] = []
  const newest = () => {
    const driver = drivers.at(-1)
    if (!driver) throw new Error('No session was opened')
    return driver
  }
  const openDriver: OpenRtcDriver = async (appId, events) => {
    const driver = fakeDriver(appId, events)
    drivers.push(driver)
    return driver
  }
  return {
    openDriver: vi.fn(openDriver),
    /** All that were opened; each session has its own. */
    drivers,
    /** Of the newest session. */
    get driver() {
      return newest()
    },
    /** What the room tells the newest session. */
    get events() {
      return newest().events
    },
  }
}
