import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { copyText } from '@/platform/clipboard'

/** Copies what others find a group or channel by, and says so once it is done. */
export async function copyId(id: string, done: Texts): Promise<void> {
  AppSnackBar.show((await copyText(id)) ? localized(done) : text('failed'))
}
