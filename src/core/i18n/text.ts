import { fill, localized } from './localized'
import { type TextKey, texts } from './texts'

/** A text of the shared table in the current language, with its placeholders filled. */
export function text(key: TextKey, values?: Readonly<Record<string, string | number>>): string {
  const found = localized(texts[key])
  return values ? fill(found, values) : found
}
