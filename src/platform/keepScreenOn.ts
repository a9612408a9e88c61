import { onNextTouch } from './onNextTouch'
import { isTapTooOld } from './share'

let users = 0
let turns: Promise<void> = Promise.resolve()

/** The screen stays on until the answer is called, where the engine can do that. */
export function keepScreenOn(): () => void {
  users++
  apply()
  return () => {
    users--
    apply()
  }
}

/** One after another: a lock that arrives late would never be let go. */
function apply(): void {
  turns = turns.then(async () => {
    try {
      const { KeepAwake } = await import('@capacitor-community/keep-awake')
      await (users > 0 ? KeepAwake.keepAwake() : KeepAwake.allowSleep())
    } catch (error) {
      console.debug('[Screen] Cannot be kept on or let go:', error)
      // iPhones want a tap for it, and the one that began the call may be long ago.
      if (isTapTooOld(error)) onNextTouch(apply)
    }
  })
}
