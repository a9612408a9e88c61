import { type Secrets, secrets } from '@/platform/secrets'
import { isFull } from '@/platform/storageRoom'

const unwritten = new Map<string, string>()

/**
 * What the device has no room for lasts until the page goes: a full phone locks nobody out. So it is for
 * the session alone; whoever keeps a key or a record has to hear that it will not be there later.
 */
export const sessionSecrets: Secrets = {
  get: async (key) => unwritten.get(key) ?? secrets.get(key),

  async set(key, value) {
    try {
      await secrets.set(key, value)
      unwritten.delete(key)
    } catch (error) {
      if (!isFull(error)) throw error
      unwritten.set(key, value)
      // The next start would mix it with what had room.
      await secrets.remove(key)
    }
  },

  remove(key) {
    unwritten.delete(key)
    return secrets.remove(key)
  },
}
