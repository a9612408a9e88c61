import { Deferred } from '@/core/utils/Deferred'
import { Retries } from '@/core/utils/Retries'
import { patienceWith } from './kinds'
import type { Outcome } from './Outbox'
import type { Outgoing } from './Outgoing'

/** After so many failures in a row a message holds up no other: the fault may be its own. */
const MAX_WAITED_FOR = 5

/** A message that the server does not have yet, and what is being done for it. */
export class Entry {
  /** `pauses`: the last attempt came to nothing, the next one follows after a while. */
  state: 'ready' | 'underWay' | 'pauses' = 'ready'
  /** It had to wait for a connection, or for the next start of the client. */
  isLate: boolean
  readonly retries = new Retries()
  readonly upload = new AbortController()
  private stepBegan = 0
  private author: Deferred<Outcome> | undefined

  constructor(
    public message: Outgoing,
    { isLate = false } = {},
  ) {
    this.isLate = isLate
  }

  /** It is being uploaded or posted from now on: those behind it have patience anew. */
  beginStep(): void {
    this.state = 'underWay'
    this.stepBegan = performance.now()
  }

  /** Whether this one, written after it, must not overtake it. */
  leads(next: Entry): boolean {
    return patienceWith(this.message, next) > 0
  }

  /** For how many more milliseconds it keeps this one waiting, which was written after it. */
  holdsUp(next: Entry): number {
    // It waits itself: what it waits for counts.
    if (this.state === 'ready' || !this.leads(next)) return 0
    if (this.state === 'pauses') return this.retries.failures < MAX_WAITED_FOR ? Infinity : 0
    return this.stepBegan + patienceWith(this.message, next) - performance.now()
  }

  /** A late one waits for more than others do. Those that must not overtake it do the same. */
  makesLate(next: Entry): boolean {
    return this.isLate && this.state === 'ready' && this.leads(next)
  }

  /** What its author will be told. */
  outcome(): Promise<Outcome> {
    this.author ??= new Deferred()
    return this.author.promise
  }

  tell(outcome: Outcome): void {
    this.author?.resolve(outcome)
    this.author = undefined
  }

  /** Nobody wants it sent any more, or it has arrived. */
  stop(): void {
    this.retries.end()
    this.upload.abort()
    // What is on its way tells by itself how it ends.
    if (this.state !== 'underWay') this.tell('waits')
  }
}
