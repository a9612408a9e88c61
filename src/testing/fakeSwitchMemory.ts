import type { OwnSwitches, SwitchMemory } from '@/domain/meetings/media/switchMemory'

/** Remembers for as long as the test does. */
export function fakeSwitchMemory(): SwitchMemory {
  let kept: OwnSwitches = { isMuted: false, isCameraOff: false }
  return {
    recall: async () => kept,
    keep: (switches) => {
      kept = switches
    },
  }
}
