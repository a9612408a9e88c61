import { pinyin } from 'pinyin-pro'

const known = new Map<string, string>()

/**
 * How a Chinese character is read, without its tone; any other character is given back. The
 * dictionary is large: only pages that are loaded when they open may use this.
 */
export function pinyinOf(character: string): string {
  let reading = known.get(character)
  if (reading === undefined) {
    reading = pinyin(character, { toneType: 'none' })
    known.set(character, reading)
  }
  return reading
}
