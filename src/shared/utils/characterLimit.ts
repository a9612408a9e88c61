const characters = new Intl.Segmenter(undefined, { granularity: 'grapheme' })

/** As a reader counts: an emoji made of several code points is one character. */
export function countCharacters(text: string): number {
  return [...characters.segment(text)].length
}

/** What a field takes of a new text: nothing when it was full before, else as much as has room. */
export function withinLimit(
  text: string,
  { limit = Number.POSITIVE_INFINITY, before }: { limit?: number; before: string },
): string {
  if (text.length <= limit || countCharacters(text) <= limit) return text
  if (countCharacters(before) === limit) return before
  const fitting = [...characters.segment(text)].slice(0, limit)
  return fitting.map(({ segment }) => segment).join('')
}
