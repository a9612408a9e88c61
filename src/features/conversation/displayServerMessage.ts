import { AppLanguage } from '@/core/i18n/AppLanguage'
import { currentLanguage, localized, type Texts } from '@/core/i18n/localized'

/** The server writes simplified Chinese, which other readers get in their own words: the fallback. */
export function displayServerMessage(message: string | undefined, fallback: Texts): string {
  const given = message?.trim() ?? ''
  const isChinese = /[\u4e00-\u9fff]/.test(given)
  if (given === '' || (isChinese && currentLanguage() !== AppLanguage.zhCN)) {
    return localized(fallback)
  }
  return given
}
