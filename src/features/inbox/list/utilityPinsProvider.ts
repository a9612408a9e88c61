import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { SerialQueue } from '@/core/utils/SerialQueue'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { type Preferences, preferences } from '@/platform/preferences'
import { type InboxUtilityRow, inboxUtilityRows } from './InboxRow'

/** What the user keeps above the conversations, in the order of pinning; undefined until it is known. */
export class UtilityPins extends Notifier<ReadonlySet<InboxUtilityRow> | undefined> {
  /** Settles when the pins are known. */
  readonly loaded: Promise<void>
  private readonly key: string
  private readonly changes = new SerialQueue()

  constructor(
    account: string,
    private readonly store: Pick<Preferences, 'texts' | 'set'> = preferences,
  ) {
    super(undefined)
    this.key = `utilityPins.${account}`
    this.loaded = account ? this.load() : Promise.resolve()
  }

  /** Pins the row or lets it go. Fails when the device cannot remember it. */
  toggle(row: InboxUtilityRow): Promise<void> {
    return this.changes.run(async () => {
      await this.loaded
      if (!this.mounted || !this.state) return
      const pins = new Set(this.state)
      if (!pins.delete(row)) pins.add(row)
      await this.store.set(this.key, [...pins]).catch((cause) => {
        throw new Error('Cannot save utility pin', { cause })
      })
      this.publish(pins)
    })
  }

  private async load(): Promise<void> {
    const stored: readonly string[] = (await this.store.texts(this.key).catch(() => [])) ?? []
    const isKnown = (name: string): name is InboxUtilityRow =>
      inboxUtilityRows.some((row) => row === name)
    this.publish(new Set(stored.filter(isKnown)))
  }
}

export const utilityPinsProvider = notifierProvider(
  (ref) => new UtilityPins(ref.watch(accountProvider)),
)
