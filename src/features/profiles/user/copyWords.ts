import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { text } from '@/core/i18n/text'
import { copyText } from '@/platform/clipboard'

/** Copies an id or name and says so. */
export async function copyWords(words: string): Promise<void> {
  AppSnackBar.show(text((await copyText(words)) ? 'copied' : 'failed'))
}
