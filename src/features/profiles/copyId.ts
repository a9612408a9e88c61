import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { copyText } from '@/platform/clipboard'

/** Copies what others find a person, group or channel by, and says so once it is done. */
export async function copyId(id: string, done?: Texts): Promise<void> {
  if (!(await copyText(id))) AppSnackBar.show(text('failed'))
  else AppSnackBar.show(done ? localized(done) : text('copied'))
}
