import type { Address, Travel } from '@/platform/address'
import type { AppRouter } from './AppRouter'

/** Longer than a browser takes to go back one entry. */
const TRAVEL_LIMIT_MS = 1_000

/**
 * Keeps one history entry for each step that the back button can take, so that the button means
 * "pop" and the address names the location in front.
 */
export class AddressMirror {
  private step: number
  private travelling: ReturnType<typeof setTimeout> | undefined
  private queued = false
  private readonly endings: (() => void)[]

  constructor(
    private readonly router: AppRouter,
    private readonly address: Address,
  ) {
    this.step = address.step()
    this.endings = [router.subscribe(this.later), address.onTravelled(this.travelled)]
    this.later()
  }

  dispose(): void {
    clearTimeout(this.travelling)
    for (const end of this.endings) end()
  }

  /** Several changes of one tap make one change of the address. */
  private readonly later = (): void => {
    if (this.queued) return
    this.queued = true
    queueMicrotask(() => {
      this.queued = false
      this.follow()
    })
  }

  private follow(): void {
    const { router, address } = this
    // While the first page waits for the session, a reload has to come back to what was asked for.
    if (this.travelling !== undefined || router.location === '/') return
    // The tabs want to hear of one more press, until the next one may leave the client.
    const wanted = router.stepsBack + (router.hasTabs && !router.isLeaving() ? 1 : 0)
    if (wanted < this.step) {
      this.travelling = setTimeout(this.arrived, TRAVEL_LIMIT_MS, wanted)
      address.travel(wanted - this.step)
      return
    }
    while (this.step < wanted) address.push(++this.step, router.location)
    // Browsers take only so many changes in a minute.
    const isRight = address.step() === this.step && address.location() === router.location
    if (!isRight) address.replace(this.step, router.location)
  }

  private readonly travelled = ({ step, isAnimated }: Travel): void => {
    if (this.travelling !== undefined) {
      this.arrived(step)
      return
    }
    const presses = this.step - step
    this.step = step
    for (let press = 0; press < presses; press++) this.router.back(isAnimated ? 'none' : undefined)
    // Forward leads to pages that are gone: `follow` goes back to the entry of the page in front.
    this.later()
  }

  private readonly arrived = (step: number): void => {
    clearTimeout(this.travelling)
    this.travelling = undefined
    this.step = step
    this.later()
  }
}
