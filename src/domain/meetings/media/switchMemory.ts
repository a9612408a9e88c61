import { preferences } from '@/platform/preferences'
import type { MeetingMediaState } from './MeetingMediaState'

export type OwnSwitches = Pick<MeetingMediaState, 'isMuted' | 'isCameraOff'>

/** How the user has left microphone and camera in a meeting. It outlives the page, also a reload. */
export interface SwitchMemory {
  recall(): Promise<OwnSwitches>
  keep(switches: OwnSwitches): void
}

const KEY = 'meeting_switched_off'

/** Only the latest meeting is remembered. */
export const switchMemory = (meetingId: string): SwitchMemory => ({
  async recall() {
    const [latest, ...off] = (await preferences.texts(KEY).catch(report)) ?? []
    const isOff = (device: string) => latest === meetingId && off.includes(device)
    return { isMuted: isOff('microphone'), isCameraOff: isOff('camera') }
  },
  keep({ isMuted, isCameraOff }) {
    const off = [isMuted && 'microphone', isCameraOff && 'camera'].filter(
      (device) => device !== false,
    )
    preferences.set(KEY, [meetingId, ...off]).catch(report)
  },
})

const report = (error: unknown) => console.debug('[Meeting] No memory of switches:', String(error))
