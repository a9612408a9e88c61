/** Letters that are written from right to left, and signs that turn the direction of what follows. */
const TURNING =
  /[\p{Bidi_Control}\u0590-\u08ff\ufb1d-\ufdff\ufe70-\ufefc\u{10800}-\u{10fff}\u{1e800}-\u{1efff}]/u

/** Nobody sees these signs, but "exe.photo" can be made to read "photo.exe" with them. */
export function withoutDirectionSigns(text: string): string {
  return text.replace(/\p{Bidi_Control}/gu, '')
}

/** For a name inside a sentence: however it is written, the words around it stay where they are. */
export function isolated(text: string): string {
  return TURNING.test(text) ? `\u2068${withoutDirectionSigns(text)}\u2069` : text
}
