import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { momentProvider } from '@/domain/moments/momentProvider'
import { ListEnd } from '@/shared/widgets/ListEnd'
import { ErrorState, LoadingState } from '@/shared/widgets/MobileStatusView'
import { SocialEmptyState } from '@/shared/widgets/SocialEmptyState'
import CameraIcon from '~icons/ic/outline-photo-camera'
import styles from './FeedEnd.module.css'

/** What stands below the moments, or in their place. */
export function FeedEnd() {
  useLanguage()
  const feed = useNotifier(momentProvider)
  const state = useWatch(momentProvider)
  const { isInitialized, isLoading, isLoadingMore, hasMoreFailed, hasMore, error } = state
  const isEmpty = state.moments.length === 0
  if (!isInitialized || (isEmpty && isLoading)) return <LoadingState />
  if (isEmpty && error)
    return <ErrorState message={error} onRetry={() => void feed.loadMoments()} />
  if (hasMore) {
    const status = isLoading || isLoadingMore ? 'loading' : hasMoreFailed ? 'failed' : 'ready'
    return <ListEnd status={status} onReach={() => void feed.loadMoreMoments()} />
  }
  return isEmpty ? (
    <SocialEmptyState icon={<CameraIcon />} title={localized(texts.nothing)} />
  ) : (
    <p className={styles.end}>{localized(texts.all)}</p>
  )
}

const texts = {
  all: {
    zhCN: '— 已加载全部动态 —',
    zhTW: '— 已載入全部動態 —',
    en: '— All moments loaded —',
  },
  nothing: { zhCN: '暂无动态', zhTW: '暫無動態', en: 'No moments yet' },
}
