import { preferences } from '@/platform/preferences'
import { BulletinInbox } from './BulletinInbox'

/** The newest page as the server sent it, so that the inbox opens with it and nothing moves later. */
export class BulletinMemory {
  private readonly key: string

  constructor(account: string) {
    this.key = `bulletins:${account}`
  }

  async recall(): Promise<BulletinInbox | undefined> {
    const text = await preferences.text(this.key)
    try {
      return text ? BulletinInbox.fromJson(JSON.parse(text)) : undefined
    } catch {
      return undefined
    }
  }

  async keep(page: unknown): Promise<void> {
    try {
      await preferences.set(this.key, JSON.stringify(page))
    } catch (error) {
      console.debug('[Bulletins] Not remembered:', error)
    }
  }
}
