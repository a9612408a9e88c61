import { asyncFamily } from '@/core/container/provider'
import { argbFromColor, colorFromArgb } from '@/core/utils/argb'
import { looseInteger } from '@/core/utils/json'
import { preferences } from '@/platform/preferences'
import type { ChatBackground } from './ChatBackground'

/** One conversation, as one account sees it. */
export type Room = {
  /** The uuid of the signed-in user; empty while nobody is. */
  readonly account: string
  readonly chat: string
}

const keyOf = ({ account, chat }: Room) => `room_background:${account}:${chat}`

/** The background that the user gave this conversation alone. */
export const roomBackgroundProvider = asyncFamily(
  async (_, room: Room): Promise<ChatBackground | undefined> => {
    if (!room.account) return undefined
    const stored = (await preferences.texts(keyOf(room))) ?? []
    const colors = stored
      .map(looseInteger)
      .filter((argb) => argb !== undefined)
      .map(colorFromArgb)
    const [color] = colors
    if (!color) return undefined
    return colors.length === 1
      ? { type: 'solid', color, isCustom: true }
      : { type: 'gradient', gradient: colors, isCustom: true }
  },
  { releaseAfter: 0 },
)

/**
 * Keeps the background, or drops it when there is none. True when something has changed:
 * invalidate `roomBackgroundProvider(room)` then.
 */
export async function saveRoomBackground(
  room: Room,
  background: ChatBackground | undefined,
): Promise<boolean> {
  if (!room.account) return false
  const colors = background && colorsOf(background)
  if (colors?.length === 0) return false
  try {
    if (colors) await preferences.set(keyOf(room), colors.map(argbFromColor).map(String))
    else await preferences.remove(keyOf(room))
    return true
  } catch {
    return false
  }
}

/** Nothing for a background that a conversation cannot have of its own. */
function colorsOf({ type, color, gradient = [] }: ChatBackground): readonly string[] {
  if (type === 'solid' && color) return [color]
  return gradient.length > 1 ? gradient : []
}
