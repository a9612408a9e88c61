import { storedProvider } from '@/core/container/storedProvider'
import { argbFromColor, colorFromArgb } from '@/core/utils/argb'
import { preferences } from '@/platform/preferences'
import {
  type ChatBackground,
  defaultChatBackground,
  gradientBackground,
  gradientIndex,
  solidBackground,
} from './ChatBackground'

const TYPE = 'chat_bg_type'
const COLOR = 'chat_bg_color'
const GRADIENT = 'chat_bg_gradient_index'
const IMAGE = 'chat_bg_image'

/** The background of every conversation that has none of its own. */
export const chatBackgroundProvider = storedProvider<ChatBackground>({
  initial: defaultChatBackground,
  async read() {
    const type = await preferences.text(TYPE)
    switch (type) {
      case undefined:
      case 'pattern':
        return undefined
      case 'solid': {
        const color = await preferences.number(COLOR)
        return color === undefined ? undefined : solidBackground(colorFromArgb(color))
      }
      case 'image': {
        const imagePath = await preferences.text(IMAGE)
        return imagePath ? { type, imagePath, isCustom: true } : undefined
      }
      default:
        return gradientBackground((await preferences.number(GRADIENT)) ?? 0)
    }
  },
  async write(background) {
    const { type, color } = background
    if (color) await preferences.set(COLOR, argbFromColor(color))
    else await preferences.set(GRADIENT, gradientIndex(background))
    await preferences.set(TYPE, type)
  },
})
