/** Without the white space around it, and cut after so many characters. */
export function clampText(text: string, longest: number): string {
  const trimmed = text.trim()
  return trimmed.length <= longest ? trimmed : [...trimmed].slice(0, longest).join('')
}

interface Limits {
  readonly most: number
  readonly longest: number
}

/** Each text once, none empty, and no more than a list may hold. */
export function tidyTexts(texts: readonly string[], { most, longest }: Limits): readonly string[] {
  const tidy = new Set(texts.map((text) => clampText(text, longest)))
  tidy.delete('')
  return [...tidy].slice(0, most)
}
