import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const SIZE = { width: 420, height: 900 }
const CELL = 50
const ICON = 24

/** Small things from everybody's day. */
const names = [
  'chat-bubble-outline',
  'favorite-border',
  'local-cafe',
  'photo-camera',
  'terrain',
  'send',
  'music-note',
  'star-border',
  'wb-sunny',
  'pedal-bike',
  'cake',
  'beach-access',
  'local-florist',
  'lightbulb',
  'sailing',
  'icecream',
  'pets',
  'emoji-emotions',
  'ramen-dining',
  'park',
].map((name) => `outline-${name}`)

/** The drawing behind the messages: icons strewn over the page. It is a mask, so it has one colour. */
export function chatPattern() {
  const random = sequence(7)
  const { icons } = JSON.parse(readFileSync(iconFile, 'utf8'))
  const symbols = names.map(
    (name, index) => `<g id="i${index}" transform="translate(-12 -12)">${icons[name].body}</g>`,
  )
  const places = []
  for (let row = 0; row * CELL < SIZE.height; row++) {
    for (let column = 0; column * CELL < SIZE.width; column++) {
      const x = Math.round((column + (row % 2 ? 0.75 : 0.25) + jitter(random)) * CELL)
      const y = Math.round((row + 0.5 + jitter(random)) * CELL)
      const turn = Math.round((random() - 0.5) * 60)
      const scale = (0.9 + random() * 0.35).toFixed(2)
      const icon = (row * 7 + column * 3) % names.length
      places.push(
        `<use href="#i${icon}" transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})"/>`,
      )
    }
  }
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${SIZE.width} ${SIZE.height}">`,
    `<defs>${symbols.join('')}</defs>`,
    ...places,
    '</svg>\n',
  ].join('\n')
}

const iconFile = fileURLToPath(
  new URL('../../node_modules/@iconify-json/ic/icons.json', import.meta.url),
)

const jitter = (random) => ((random() - 0.5) * (CELL - ICON)) / CELL / 2

/** The same numbers every time, so that the file changes only when this script does. */
function sequence(seed) {
  let state = seed
  return () => {
    state = (state * 48_271) % 2_147_483_647
    return state / 2_147_483_647
  }
}
