import { Notifier } from '@/core/container/Notifier'
import { readEach } from '@/core/utils/json'
import { SerialQueue } from '@/core/utils/SerialQueue'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { preferences } from '@/platform/preferences'
import { FavoriteMessageEntry } from './FavoriteMessageEntry'

/** Older versions kept the favourites of all accounts here. */
const SHARED_KEY = 'favorite_messages_v1'

type Entries = readonly FavoriteMessageEntry[]

/** The messages that an account has kept, the last one first. They stay on this device. */
export class FavoriteMessageService extends Notifier<Entries> {
  private readonly key: string
  private readonly changes = new SerialQueue()
  private isLoaded = false

  /** @param account empty when nobody is signed in: there are no favourites then */
  constructor(account: string) {
    super([])
    this.key = `${SHARED_KEY}_${account}`
    if (account) void this.loadFavorites().catch(() => {})
    else this.isLoaded = true
  }

  /** Settles when the favourites of this device are there. Fails when they cannot be read now. */
  loadFavorites(): Promise<Entries> {
    return this.onceLoaded(() => this.state)
  }

  /** Answers whether the message is a favourite now. Fails when the device has no room left. */
  toggleFavorite(message: MessageItem, chatName: string): Promise<boolean> {
    return this.onceLoaded(async () => {
      const entry = FavoriteMessageEntry.fromMessage(message, chatName)
      const others = this.without(entry)
      const isAdded = others.length === this.state.length
      await this.keep(isAdded ? [entry, ...others] : others)
      return isAdded
    })
  }

  removeFavorite(entry: FavoriteMessageEntry): Promise<void> {
    return this.onceLoaded(() => this.keep(this.without(entry)))
  }

  /** Nothing is written before the list was read: it would take the place of all of them. */
  private onceLoaded<T>(work: () => T | Promise<T>): Promise<T> {
    return this.changes.run(async () => {
      if (!this.isLoaded) await this.load()
      return work()
    })
  }

  /** Some older entries do not tell their conversation: the message's id is enough. */
  private without({ dedupeKey, messageId }: FavoriteMessageEntry): Entries {
    const id = messageId.trim()
    return this.state.filter(
      (other) => other.dedupeKey !== dedupeKey && (id === '' || other.messageId.trim() !== id),
    )
  }

  private async keep(entries: Entries): Promise<void> {
    await preferences.set(this.key, JSON.stringify(entries.map((entry) => entry.toJson())))
    this.publish(entries)
  }

  private async load(): Promise<void> {
    const shared = await read(SHARED_KEY)
    const entries = merged([...(await read(this.key)), ...shared])
    this.publish(entries)
    if (shared.length > 0) {
      // Whoever signs in first takes them: the next account must not see them.
      await this.keep(entries)
      await preferences.remove(SHARED_KEY)
    }
    this.isLoaded = true
  }
}

/** A damaged list counts as empty. */
async function read(key: string): Promise<Entries> {
  const stored = (await preferences.text(key)) ?? '[]'
  try {
    const list: unknown = JSON.parse(stored)
    return Array.isArray(list) ? readEach(list, FavoriteMessageEntry.fromJson) : []
  } catch (error) {
    console.debug('[Favorites] Not read:', error)
    return []
  }
}

function merged(entries: Entries): Entries {
  const first = new Map<string, FavoriteMessageEntry>()
  for (const entry of entries) {
    if (!first.has(entry.dedupeKey)) first.set(entry.dedupeKey, entry)
  }
  return [...first.values()].sort((a, b) => b.collectedAt.getTime() - a.collectedAt.getTime())
}
