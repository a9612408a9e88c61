import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { text } from '@/core/i18n/text'
import { copyText } from '@/platform/clipboard'

/** Copies what others find a person, group or channel by, and says so once it is done. */
export async function copyId(id: string, done = text('copied')): Promise<void> {
  AppSnackBar.show((await copyText(id)) ? done : text('failed'))
}
