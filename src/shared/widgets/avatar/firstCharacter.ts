let segmenter: Intl.Segmenter | undefined

/** A letter or Chinese character before another one: nothing can belong to it. */
const PLAIN = /^[\x20-\x7e\u4e00-\u9fff](?=$|[\x20-\x7e\u4e00-\u9fff])/

/** The first character as a reader sees it: an emoji made of several code points is one. */
export function firstCharacter(text: string): string {
  // The engine takes long to make its first segmenter, and most names don't need one.
  if (PLAIN.test(text)) return text.charAt(0)
  segmenter ??= new Intl.Segmenter()
  for (const { segment } of segmenter.segment(text)) return segment
  return ''
}
