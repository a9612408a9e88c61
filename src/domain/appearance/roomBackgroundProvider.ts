import { type ChatBackground, solidBackground } from './ChatBackground'
import { readColors, roomChoice, textsOfColors } from './roomChoice'

export const roomBackgroundProvider = roomChoice<ChatBackground>('background', {
  async read(key) {
    const gradient = await readColors(key)
    const [color] = gradient
    if (!color) return undefined
    return gradient.length > 1
      ? { type: 'gradient', gradient, isCustom: true }
      : solidBackground(color)
  },
  toPreference: ({ color, gradient = [] }) => textsOfColors(color ? [color] : gradient),
})
