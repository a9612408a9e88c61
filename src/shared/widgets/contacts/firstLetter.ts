import { firstCharacter } from '../avatar/firstCharacter'
import { pinyinOf } from './pinyinOf'

/** The letter under which people look for a name: "A" to "Z", or "#" for all that has none. */
export function firstLetter(name: string): string {
  const letter = pinyinOf(firstCharacter(name.trim())).toUpperCase().charAt(0)
  return /[A-Z]/.test(letter) ? letter : '#'
}
