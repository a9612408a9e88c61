import { provider } from '@/core/container/provider'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import type { PublishingResult } from '@/domain/moments/publishing/MomentPublisher'
import { publishingResultsProvider } from '@/domain/moments/publishing/publishingResultsProvider'
import type { MomentComposeKind } from '@/domain/moments/publishing/WrittenMoment'
import { type Route, rootNavigator } from '@/shared/router/StackNavigator'
import { composerName } from './composerName'
import { showPublishedOverlay } from './showPublishedOverlay'

/** Whoever is elsewhere by now needs a moment to understand what it is about. */
const NEWS_SHOWN_FOR = 4_000

/** Tells the user how publishing has ended, on whatever page they are. */
export const publishingNewsProvider = provider((ref) => {
  const stop = ref.read(publishingResultsProvider).add(({ kind, ...result }) => {
    const pages = openPages(kind)
    if (pages.length > 0) tellOnPage(result, pages)
    else tellElsewhere(result)
  })
  ref.onDispose(stop)
})

const openPages = (kind: MomentComposeKind) =>
  rootNavigator.routes.filter(({ name }) => name === composerName(kind))

function tellOnPage({ outcome, text }: PublishingResult, pages: readonly Route[]): void {
  if (outcome === 'published' || outcome === 'held') {
    for (const page of pages) rootNavigator.close(page)
  }
  if (outcome === 'published') showPublishedOverlay()
  else if (outcome === 'held') AppSnackBar.warning(text)
  else if (outcome === 'closed' || outcome === 'earlier') AppSnackBar.show(text)
  else AppSnackBar.error(text)
}

function tellElsewhere({ outcome, text }: PublishingResult): void {
  if (outcome === 'published') AppSnackBar.success(text)
  else if (outcome === 'held') AppSnackBar.warning(text)
  else AppSnackBar.show(localized(isKept), 'error', NEWS_SHOWN_FOR)
}

const isKept = {
  zhCN: '动态未能发布，内容已保留，可重新发布',
  zhTW: '動態未能發佈，內容已保留，可重新發佈',
  en: 'Your moment was not posted. It is kept where you wrote it.',
}
