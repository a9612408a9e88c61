import { localized } from '@/core/i18n/localized'
import { ErrorState } from '@/shared/widgets/MobileStatusView'

/** Stands in the place of a list. */
export function NotLoaded({ onRetry }: { onRetry: () => void }) {
  return <ErrorState message={localized(advice)} onRetry={onRetry} />
}

const advice = {
  zhCN: '请检查网络后重试',
  zhTW: '請檢查網路後重試',
  en: 'Check your network and try again.',
}
