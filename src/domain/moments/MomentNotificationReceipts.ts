import { isObject, looseInteger } from '@/core/utils/json'
import type { Preferences } from '@/platform/preferences'

type Mark = 'read' | 'hidden'
type Kind = 'like' | 'comment'

/**
 * Which notifications the user has read or cleared away. The server does not keep it, so this device
 * does: for each kind the highest number that was marked, which covers all below it.
 */
export class MomentNotificationReceipts {
  private constructor(
    private readonly store: Pick<Preferences, 'number' | 'set'>,
    private readonly account: string,
    private readonly marks: Map<string, number>,
  ) {}

  static async load(store: Pick<Preferences, 'number' | 'set'>, account: string) {
    const marks = new Map<string, number>()
    for (const mark of ['read', 'hidden'] as const) {
      for (const kind of ['like', 'comment'] as const) {
        const key = keyOf(account, mark, kind)
        marks.set(key, account ? ((await store.number(key)) ?? 0) : 0)
      }
    }
    return new MomentNotificationReceipts(store, account, marks)
  }

  unread(item: unknown): boolean {
    return !this.contains('read', item) && !this.hidden(item)
  }

  hidden(item: unknown): boolean {
    return this.contains('hidden', item)
  }

  /** False when the device could not remember it. */
  markRead(items: readonly unknown[]): Promise<boolean> {
    return this.record('read', items)
  }

  hide(items: readonly unknown[]): Promise<boolean> {
    return this.record('hidden', items)
  }

  private contains(mark: Mark, item: unknown): boolean {
    const id = idOf(item)
    return id > 0 && id <= (this.marks.get(keyOf(this.account, mark, kindOf(item))) ?? 0)
  }

  private async record(mark: Mark, items: readonly unknown[]): Promise<boolean> {
    if (!this.account) return false
    for (const kind of ['like', 'comment'] as const) {
      const highest = Math.max(0, ...items.filter((item) => kindOf(item) === kind).map(idOf))
      const key = keyOf(this.account, mark, kind)
      if (highest <= (this.marks.get(key) ?? 0)) continue
      try {
        await this.store.set(key, highest)
      } catch (error) {
        console.debug('[Moment] Mark not kept:', error)
        return false
      }
      this.marks.set(key, highest)
    }
    return true
  }
}

const keyOf = (account: string, mark: Mark, kind: Kind) =>
  `moment.notifications.${account}.${mark}.${kind}`
const kindOf = (item: unknown): Kind =>
  isObject(item) && item.type === 'like' ? 'like' : 'comment'
const idOf = (item: unknown): number => (isObject(item) && looseInteger(item.id)) || 0
