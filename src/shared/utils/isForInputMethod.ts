import type { KeyboardEvent } from 'react'

/** The code of a key that an input method has taken for itself. */
const TAKEN = 229

/**
 * Whether a key chooses characters instead of meaning what is written on it. Safari ends a composition
 * before it tells of the Enter that did it: then only the code says so.
 */
export const isForInputMethod = ({ keyCode, nativeEvent }: KeyboardEvent): boolean =>
  nativeEvent.isComposing || keyCode === TAKEN
