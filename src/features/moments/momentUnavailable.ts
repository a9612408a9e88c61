import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'

/** Says that a moment cannot be shown: it is gone, or not for this user any more. */
export function momentUnavailable(): void {
  AppSnackBar.show(
    localized({
      zhCN: '动态暂不可用，请刷新后重试',
      zhTW: '動態暫不可用，請重新整理後再試',
      en: 'Post unavailable. Refresh and try again.',
    }),
  )
}
