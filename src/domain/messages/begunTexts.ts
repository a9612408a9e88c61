import { preferences } from '@/platform/preferences'

const keysOf = (account: string) => `begun_text:${account}:`

/** What users have begun to write. It outlives the client, which phones close when nobody looks at it. */
export const begunTexts = {
  read: (account: string, chatId: string) => preferences.text(keysOf(account) + chatId),

  /** Without a text nothing is kept. */
  async write(account: string, chatId: string, text: string | undefined): Promise<void> {
    const key = keysOf(account) + chatId
    try {
      await (text === undefined ? preferences.remove(key) : preferences.set(key, text))
    } catch (error) {
      console.debug('[Draft] Not kept:', error)
    }
  },

  async clear(account: string): Promise<void> {
    const keys = (await preferences.keys()).filter((key) => key.startsWith(keysOf(account)))
    await Promise.all(keys.map((key) => preferences.remove(key)))
  },
}
