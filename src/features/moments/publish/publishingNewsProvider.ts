import { provider } from '@/core/container/provider'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import type { PublishingResult } from '@/domain/moments/publishing/MomentPublisher'
import { publishingResultsProvider } from '@/domain/moments/publishing/publishingResultsProvider'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { composerName } from './composerName'
import { showPublishedOverlay } from './showPublishedOverlay'

/** Milliseconds: longer than most, for whoever is elsewhere by now or has to think about it. */
const NEWS_SHOWN_FOR_MS = 4_000

/** Tells the user how publishing has ended, on whatever page they are. */
export const publishingNewsProvider = provider((ref) => {
  const stop = ref.read(publishingResultsProvider).add(({ kind, ...result }) => {
    const pages = rootNavigator.routes.filter(({ name }) => name === composerName(kind))
    const isDone = result.outcome === 'published' || result.outcome === 'held'
    if (isDone) for (const page of pages) rootNavigator.close(page)
    tell(result, pages.length > 0)
  })
  ref.onDispose(stop)
})

function tell({ outcome, text }: PublishingResult, isPageOpen: boolean): void {
  if (outcome === 'published' && isPageOpen) showPublishedOverlay()
  else if (outcome === 'published') AppSnackBar.success(text)
  else if (outcome === 'held') AppSnackBar.warning(text)
  else if (outcome === 'unclear' || outcome === 'earlier') {
    // It is out, or may be: nobody should post it again without knowing that.
    AppSnackBar.show(text, 'warning', NEWS_SHOWN_FOR_MS)
  } else if (!isPageOpen) AppSnackBar.show(localized(isKept), 'error', NEWS_SHOWN_FOR_MS)
  else if (outcome === 'closed') AppSnackBar.show(text)
  else AppSnackBar.error(text)
}

const isKept = {
  zhCN: '动态未能发布，内容已保留，可重新发布',
  zhTW: '動態未能發佈，內容已保留，可重新發佈',
  en: 'Your moment was not posted. It is kept where you wrote it.',
}
