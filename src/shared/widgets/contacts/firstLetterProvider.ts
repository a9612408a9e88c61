import { asyncProvider } from '@/core/container/provider'

/** `firstLetter` comes with the dictionary of pinyin: it is large, and waits for what is needed first. */
export const firstLetterProvider = asyncProvider(
  async () => (await import('./firstLetter')).firstLetter,
  { releaseAfter: 0 },
)
