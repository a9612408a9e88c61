import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { copyText } from '@/platform/clipboard'
import { canShare, isShareLeft, openShareSheet } from '@/platform/share'

/** Hands words to another app. Where the system has no way to do it, they can be pasted. */
export async function shareText(
  content: { title: string; text: string },
  failure: Texts = notShared,
): Promise<void> {
  if (!canShare()) {
    const isCopied = await copyText(content.text)
    return AppSnackBar.show(isCopied ? text('copied') : localized(failure))
  }
  try {
    await openShareSheet(content)
  } catch (error) {
    if (!isShareLeft(error)) AppSnackBar.show(localized(failure))
  }
}

const notShared = {
  zhCN: '分享失败，请稍后重试',
  zhTW: '分享失敗，請稍後重試',
  en: 'Unable to share. Please try again.',
}
