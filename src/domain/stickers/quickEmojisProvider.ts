import { provider } from '@/core/container/provider'
import { recentEmojisProvider } from './recentEmojisProvider'
import { suggestsEmojisProvider } from './stickerSettings'

const usual = ['👋', '😂', '❤️', '😎', '🤔', '👍', '🔥', '🎉', '😍', '✨', '👏', '🙏']

/** What was picked lately. Whoever has not picked many finds the usual ones behind them. */
export const quickEmojisProvider = provider((ref): readonly string[] => {
  const recent = ref.watch(recentEmojisProvider)
  if (!ref.watch(suggestsEmojisProvider)) return recent
  const count = Math.max(recent.length, usual.length)
  return [...new Set([...recent, ...usual])].slice(0, count)
})
