import type { BubbleColors } from './bubbleColorProvider'
import { readColors, roomChoice, textsOfColors } from './roomChoice'

export const roomBubblesProvider = roomChoice<BubbleColors>('bubbles', {
  async read(key) {
    const [outgoing, incoming, ...others] = await readColors(key)
    return outgoing && incoming && others.length === 0 ? { outgoing, incoming } : undefined
  },
  toPreference: ({ outgoing, incoming }) => textsOfColors([outgoing, incoming]),
})
