import { Listeners } from '@/core/utils/Listeners'
import { preferences } from '@/platform/preferences'

/** The messages of a conversation that the user has deleted on this device, whoever sends them again. */
export class HiddenMessages {
  /** Tells the id of each message that is deleted from now on. */
  readonly additions = new Listeners<string>()
  private readonly key: string
  private readonly ids = new Set<string>()
  private loading: Promise<void> | undefined

  constructor(account: string, chatId: string) {
    this.key = `deleted_messages_${chatId}@${account}`
  }

  has(id: string): boolean {
    return this.ids.has(id)
  }

  /** The set goes on growing: what is deleted later is in it too. */
  async load(): Promise<ReadonlySet<string>> {
    this.loading ??= this.read()
    await this.loading
    return this.ids
  }

  async add(ids: readonly string[]): Promise<void> {
    for (const id of ids) {
      this.ids.add(id)
      this.additions.tell(id)
    }
    try {
      await preferences.changeTexts(this.key, (stored) => [...new Set([...stored, ...ids])])
    } catch (error) {
      console.debug('[MessageProvider] Save deleted message IDs failed:', error)
    }
  }

  private async read(): Promise<void> {
    try {
      for (const id of (await preferences.texts(this.key)) ?? []) this.ids.add(id)
    } catch (error) {
      this.loading = undefined
      console.debug('[MessageProvider] Get deleted message IDs failed:', error)
    }
  }
}
