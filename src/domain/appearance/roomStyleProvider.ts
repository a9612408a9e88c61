import { asyncFamily } from '@/core/container/provider'
import type { Room } from '@/core/theme/roomBackgroundProvider'
import { colorFromArgb } from '@/core/utils/argb'
import { looseInteger } from '@/core/utils/json'
import { preferences } from '@/platform/preferences'
import type { BubbleColors } from './bubbleColorProvider'

const SMALLEST = 12
const LARGEST = 24

interface RoomStyle {
  readonly bubbles?: BubbleColors
  readonly fontSize?: number
}

/** What the user chose for one conversation alone. */
export const roomStyleProvider = asyncFamily(
  async (_, { account, chat }: Room): Promise<RoomStyle> => {
    const colors = await preferences.texts(`room_bubbles:${account}:${chat}`)
    const fontSize = await preferences.number(`room_fontSize_v2:${account}:${chat}`)
    return {
      bubbles: bubblesOf(colors ?? []),
      fontSize:
        fontSize === undefined ? undefined : Math.min(LARGEST, Math.max(SMALLEST, fontSize)),
    }
  },
  { releaseAfter: 0 },
)

function bubblesOf(stored: readonly string[]): BubbleColors | undefined {
  const [outgoing, incoming] = stored.map(looseInteger)
  if (stored.length !== 2 || outgoing === undefined || incoming === undefined) return undefined
  return { outgoing: colorFromArgb(outgoing), incoming: colorFromArgb(incoming) }
}
