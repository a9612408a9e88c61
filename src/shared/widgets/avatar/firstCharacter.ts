let segmenter: Intl.Segmenter | undefined

/** The first character as a reader sees it: an emoji made of several code points is one. */
export function firstCharacter(text: string): string {
  segmenter ??= new Intl.Segmenter()
  for (const { segment } of segmenter.segment(text)) return segment
  return ''
}
