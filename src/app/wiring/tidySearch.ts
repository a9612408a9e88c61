import type { Container } from '@/core/container/Container'
import { text } from '@/core/i18n/text'
import { Timer } from '@/core/utils/Timer'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { LocalStoreService } from '@/domain/storage/LocalStoreService'

/** Long after the first screen. */
const PAUSE_MS = 60_000

/**
 * The search reads packed copies of what messages say. What was deleted or recalled since the last one leaves
 * them, too, although nobody searches.
 */
export function tidySearch(container: Container): () => void {
  const timer = new Timer()
  const stop = container.listen(
    accountProvider,
    (account) => timer.start(PAUSE_MS, () => void tidy(account)),
    { immediately: true },
  )
  return () => {
    stop()
    timer.stop()
  }
}

async function tidy(account: string): Promise<void> {
  await LocalStoreService.instance.use(account, '[Search] Not tidied', async (database) => {
    await database.textPages.giveUpUnused()
    if ((await database.textPages.changed()).keys.size === 0) return
    const { MessageSearch } = await import('@/domain/search/MessageSearch')
    // Whoever searches now has all changes taken in.
    if (MessageSearch.isOpen) return
    const reader = { account, videoCall: text('video_call'), voiceCall: text('voice_call') }
    const search = await MessageSearch.open(database, reader)
    // Nothing says this; it is done when all changes have been taken in.
    search.search('\u0001', new Set(), (_, isDone) => isDone && search.dispose())
  })
}
