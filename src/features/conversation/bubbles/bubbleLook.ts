import { isLightColor } from '@/core/utils/isLightColor'

/** Light bubbles have dark words, and dark ones white words. */
const light = { text: '#333333', link: '#0b62b8', own: '#5d9b5d', other: '#888888' }
const dark = { text: '#ffffff', link: '#9fd0ff', own: '#ffffff99', other: '#ffffff99' }

const looks = new Map<string, typeof light>()

/** The colours of what stands in and around a bubble of this colour. */
export function bubbleLook(background: string, isMe: boolean) {
  const look = looks.get(background) ?? (isLightColor(background) ? light : dark)
  looks.set(background, look)
  return { text: look.text, link: look.link, meta: isMe ? look.own : look.other }
}
