import { currentLanguage, fill } from './localized'
import type { TextKey } from './texts'
import { textIn } from './textTables'

/** A shared text in the current language, with its placeholders filled. */
export function text(key: TextKey, values?: Readonly<Record<string, string | number>>): string {
  const found = textIn(currentLanguage(), key)
  return values ? fill(found, values) : found
}
