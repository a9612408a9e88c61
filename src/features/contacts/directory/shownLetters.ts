const ALPHABET = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ#']
/** Pixels that a letter needs in the whole alphabet, and at least. */
const ROOMY = 13
const TIGHT = 12

/** What the index shows in this height: the whole alphabet, else the letters that there are, else nothing. */
export function shownLetters(letters: readonly string[], height: number): readonly string[] {
  if (letters.length === 0) return []
  const shown = height >= ALPHABET.length * ROOMY ? ALPHABET : letters
  return height >= shown.length * TIGHT ? shown : []
}
