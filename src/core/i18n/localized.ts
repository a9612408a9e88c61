import { isolated } from '@/core/utils/writingDirection'
import { AppLanguage } from './AppLanguage'

/** One text in the three languages. */
export interface Texts {
  readonly zhCN: string
  readonly zhTW: string
  readonly en: string
}

let current: AppLanguage = AppLanguage.zhCN

/** The language of the process, for code outside the views. */
export function currentLanguage(): AppLanguage {
  return current
}

/** Only `LanguageNotifier` and tests set it. */
export function setCurrentLanguage(language: AppLanguage): void {
  current = language
}

/** The text in the current language. A view that writes texts calls `useLanguage()` once, to follow changes. */
export function localized(texts: Texts): string {
  return texts[current.field]
}

/** Puts values in the place of names in braces: `fill('{count} new', { count: 3 })`. */
export function fill(text: string, values: Readonly<Record<string, string | number>>): string {
  return text.replace(/\{(\w+)\}/g, (whole, name: string) =>
    isolated(String(values[name] ?? whole)),
  )
}
