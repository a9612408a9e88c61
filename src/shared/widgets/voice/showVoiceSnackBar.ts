import { AppSnackBar, type SnackBarType } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'

const SHOWN_FOR_MS = 900

/** A short word that is gone before the voice goes on. */
export function showVoiceSnackBar(texts: Texts, type: SnackBarType = 'plain'): void {
  AppSnackBar.show(localized(texts), type, SHOWN_FOR_MS)
}
