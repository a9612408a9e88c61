import { Notifier } from '@/core/container/Notifier'
import { notifierFamily } from '@/core/container/provider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { type Preferences, preferences } from '@/platform/preferences'

/** Whether the messages of a group bear their senders' names. Each user of the device decides for themselves. */
export class MemberNamesShown extends Notifier<boolean> {
  private stored = true
  private changes = 0

  constructor(
    /** Empty when nobody is signed in. */
    private readonly key: string,
    private readonly store: Pick<Preferences, 'boolean' | 'set'> = preferences,
  ) {
    super(true)
    void this.load()
  }

  /** Holds at once; false when it could not be stored and is taken back. */
  async change(isShown: boolean): Promise<boolean> {
    if (!this.key) return false
    const turn = ++this.changes
    this.publish(isShown)
    try {
      await this.store.set(this.key, isShown)
      this.stored = isShown
      return true
    } catch {
      if (turn !== this.changes) return true
      this.publish(this.stored)
      return false
    }
  }

  private async load(): Promise<void> {
    if (!this.key) return
    const stored = await this.store.boolean(this.key).catch(() => undefined)
    if (stored === undefined || this.changes > 0) return
    this.stored = stored
    this.publish(stored)
  }
}

export const memberNamesShownProvider = notifierFamily(
  (ref, chatId: string) => {
    const account = ref.watch(accountProvider)
    return new MemberNamesShown(account && chatId && `group.nicknames.${account}.${chatId}`)
  },
  { releaseAfter: 0 },
)
