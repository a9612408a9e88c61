/**
 * Android's keyboards compose every word, to offer corrections, and what stands in the field is what
 * the user means. Elsewhere an open composition waits for the user to choose its characters.
 */
export function composesPlainWords(): boolean {
  return /Android/.test(globalThis.navigator?.userAgent ?? '')
}
