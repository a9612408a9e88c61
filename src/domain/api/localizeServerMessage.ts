import { localized, type Texts } from '@/core/i18n/localized'
import { apiTexts, failureTexts, statusTexts } from './apiTexts'
import { encryptionTexts } from './encryptionTexts'
import { refusalReasons } from './refusalReasons'
import { serverMessageParts, serverMessages } from './serverMessages'

const requestFailed: Texts = {
  zhCN: '请求失败，请稍后重试',
  zhTW: '請求失敗，請稍後重試',
  en: 'Request failed. Please try again.',
}
/** What the client says of a failed request; the server has some of these words, too. */
const ownMessages = [
  ...[apiTexts, failureTexts, statusTexts, refusalReasons].flatMap((table) =>
    Object.values<Texts>(table),
  ),
  ...encryptionTexts,
]
const known = new Map([
  ...ownMessages.map((texts) => [texts.zhTW, texts] as const),
  ...[...ownMessages, ...serverMessages].map((texts) => [texts.zhCN, texts] as const),
])
const invalidRequest = '参数错误'

/**
 * A message of the server in the user's language. Chinese that nobody has translated gives way to
 * the fallback, which says what the user wanted to do.
 */
export function localizeServerMessage(
  message: string | null | undefined,
  fallback: Partial<Texts> = {},
): string {
  const text = (message ?? '').trim()
  if (text !== '') {
    const texts = translationOf(text)
    if (texts) return localized(texts)
    if (!/[\u4e00-\u9fff]/.test(text)) return text
    if (fallback.zhCN === undefined && fallback.en === undefined) {
      return localized({ zhCN: text, zhTW: text, en: requestFailed.en })
    }
  }
  return localized({
    zhCN: fallback.zhCN ?? requestFailed.zhCN,
    zhTW: fallback.zhTW ?? fallback.zhCN ?? requestFailed.zhTW,
    en: fallback.en ?? requestFailed.en,
  })
}

function translationOf(text: string): Texts | undefined {
  const exact = known.get(text)
  if (exact) return exact
  if (text.startsWith(invalidRequest)) {
    const zhTW = text.replace(invalidRequest, '參數錯誤')
    return { zhCN: text, zhTW, en: 'Invalid request parameters' }
  }
  return serverMessageParts.find(([part]) => text.includes(part))?.[1]
}
