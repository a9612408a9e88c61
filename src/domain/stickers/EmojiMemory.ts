import { Fields } from '@/core/utils/json'
import { SerialQueue } from '@/core/utils/SerialQueue'
import { preferences } from '@/platform/preferences'
import { collectionFromJson, collectionToJson, type EmojiCollection } from './EmojiCollection'

export interface Remembered {
  readonly collection: EmojiCollection
  /** What the server had when this device last heard of it. */
  readonly seen: EmojiCollection
}

/** Keeps an account's collection on this device, where no other account finds it. */
export class EmojiMemory {
  private readonly key: string
  private readonly writes = new SerialQueue()

  constructor(account: string) {
    this.key = `emoji_store:${account}`
  }

  async recall(): Promise<Remembered | undefined> {
    try {
      const text = await preferences.text(this.key)
      if (!text) return undefined
      const json = Fields.of(JSON.parse(text))
      const read = (name: string) => collectionFromJson(Fields.of(json.source[name]))
      return { collection: read('collection'), seen: read('seen') }
    } catch (error) {
      console.debug('[Emoji] Collection not read:', error)
      return undefined
    }
  }

  /** Both in one text: one without the other would look like a change. */
  keep({ collection, seen }: Remembered): Promise<void> {
    const text = JSON.stringify({
      collection: collectionToJson(collection),
      seen: collectionToJson(seen),
    })
    return this.writes.run(() =>
      preferences
        .set(this.key, text)
        .catch((error) => console.debug('[Emoji] Collection not kept:', error)),
    )
  }
}
