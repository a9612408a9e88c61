/** Light bubbles have dark words, and dark ones white words. */
const light = { text: '#333333', link: '#0b62b8', own: '#5d9b5d', other: '#888888' }
const dark = { text: '#ffffff', link: '#9fd0ff', own: '#ffffff99', other: '#ffffff99' }

const looks = new Map<string, typeof light>()

/** The colours of what stands in and around a bubble of this colour. */
export function bubbleLook(background: string, isMe: boolean) {
  const look = looks.get(background) ?? (luminance(background) > 0.5 ? light : dark)
  looks.set(background, look)
  return { text: look.text, link: look.link, meta: isMe ? look.own : look.other }
}

/** As bright as the eye sees a colour: 0 is black, 1 is white. */
function luminance(hex: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => {
    const value = Number.parseInt(hex.slice(at, at + 2), 16) / 255
    return value <= 0.03928 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}
