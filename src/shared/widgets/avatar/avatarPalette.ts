/** The colours of the top left and of the bottom right corner. */
export type ColorPair = readonly [from: string, to: string]

const builtIn: readonly ColorPair[] = [
  ['#96b7de', '#527baf'],
  ['#8dc4b0', '#4a8879'],
  ['#e4acb8', '#ae667d'],
  ['#b8aadf', '#7b67ad'],
  ['#e2b688', '#ae784f'],
  ['#8abfca', '#487d97'],
  ['#d4acc7', '#996791'],
]

const color = /^#[0-9a-f]{6}$/i

/** Reads lines such as "#96B7DE,#527BAF". One line that cannot be read discards the whole text. */
export function parseAvatarPalette(text: string): readonly ColorPair[] {
  const lines = text.trim().split('\n')
  if (lines.length < 5 || lines.length > 10) return builtIn
  const pairs = lines.map((line) => line.split(',').map((part) => part.trim()))
  return pairs.every(isColorPair) ? pairs : builtIn
}

/** The same seed always gets the same colours. */
export function avatarColorsFor(palette: readonly ColorPair[], seed: string): ColorPair {
  let hash = 17
  const key = seed.trim().toLowerCase()
  for (let index = 0; index < key.length; index++) {
    hash = (Math.imul(hash, 31) + key.charCodeAt(index)) & 0x7fffffff
  }
  return palette[hash % palette.length]!
}

function isColorPair(parts: string[]): parts is [string, string] {
  return parts.length === 2 && parts.every((part) => color.test(part))
}
