import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { momentTexts } from './momentTexts'

/** Says that a moment cannot be shown: it is gone, or not for this user any more. */
export const momentUnavailable = (): void => AppSnackBar.show(localized(momentTexts.unavailable))
