import { aList, storedProvider } from '@/core/container/storedProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { recentEmojisKey } from '@/domain/storage/recentEmojisKey'

const MOST = 30

/** What the user has picked lately, the last one first. It stays on this device, until sign-out. */
export const recentEmojisProvider = storedProvider((ref) =>
  aList(recentEmojisKey(ref.watch(accountProvider))),
)

/** For `change`. */
export const withRecentEmoji = (emoji: string) => (recent: readonly string[]) =>
  [emoji, ...recent.filter((other) => other !== emoji)].slice(0, MOST)
