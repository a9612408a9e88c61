import { storedProvider } from '@/core/container/storedProvider'
import { argbFromColor, colorFromArgb } from '@/core/utils/argb'
import { preferences } from '@/platform/preferences'

export interface BubbleColors {
  /** Of the user's own messages. */
  readonly outgoing: string
  readonly incoming: string
}

const OUTGOING = 'bubble_outgoing_color'
const INCOMING = 'bubble_incoming_color'

export const defaultBubbles: BubbleColors = { outgoing: '#8de0c7', incoming: '#ffffff' }

/** The colours of the bubbles in every conversation that has none of its own. */
export const bubbleColorProvider = storedProvider<BubbleColors>({
  initial: defaultBubbles,
  async read() {
    const outgoing = await preferences.number(OUTGOING)
    const incoming = await preferences.number(INCOMING)
    if (outgoing === undefined && incoming === undefined) return undefined
    return {
      outgoing: outgoing === undefined ? defaultBubbles.outgoing : colorFromArgb(outgoing),
      incoming: incoming === undefined ? defaultBubbles.incoming : colorFromArgb(incoming),
    }
  },
  async write({ outgoing, incoming }) {
    await preferences.set(OUTGOING, argbFromColor(outgoing))
    await preferences.set(INCOMING, argbFromColor(incoming))
  },
})
