import { providerFamily } from '@/core/container/provider'
import type { ChatBackground } from '@/core/theme/ChatBackground'
import { chatBackgroundProvider } from '@/core/theme/chatBackgroundProvider'
import { type Room, roomBackgroundProvider } from '@/core/theme/roomBackgroundProvider'
import { type BubbleColors, bubbleColorProvider } from './bubbleColorProvider'
import { messageSettingsProvider } from './messageSettingsProvider'
import { roomStyleProvider } from './roomStyleProvider'

export interface ChatAppearance {
  readonly background: ChatBackground
  readonly bubbles: BubbleColors
  readonly fontSize: number
}

/** How a conversation looks. Only groups have a room; without one the choice for all counts. */
export const chatAppearanceProvider = providerFamily(
  (ref, room: Room | undefined): ChatAppearance => {
    const own = room?.account ? room : undefined
    const style = own && ref.watch(roomStyleProvider(own)).value
    const background = own && ref.watch(roomBackgroundProvider(own)).value
    return {
      background: background ?? ref.watch(chatBackgroundProvider),
      bubbles: style?.bubbles ?? ref.watch(bubbleColorProvider),
      fontSize: style?.fontSize ?? ref.watch(messageSettingsProvider, ({ fontSize }) => fontSize),
    }
  },
  { releaseAfter: 0 },
)
