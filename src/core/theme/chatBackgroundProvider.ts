import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { argbFromColor, colorFromArgb } from '@/core/utils/argb'
import { preferences } from '@/platform/preferences'
import { type ChatBackground, defaultChatBackground, gradientBackground } from './ChatBackground'

const TYPE = 'chat_bg_type'
const COLOR = 'chat_bg_color'
const GRADIENT = 'chat_bg_gradient_index'
const IMAGE = 'chat_bg_image'

/** The background of every conversation that has none of its own. */
export class ChatBackgroundNotifier extends Notifier<ChatBackground> {
  constructor() {
    super(defaultChatBackground)
    void this.load()
  }

  async setSolidColor(color: string): Promise<void> {
    this.publish({ type: 'solid', color, isCustom: true })
    await preferences.set(TYPE, 'solid')
    await preferences.set(COLOR, argbFromColor(color))
  }

  /** @param index of `backgroundGradients` */
  async setGradient(index: number): Promise<void> {
    this.publish(gradientBackground(index))
    await preferences.set(TYPE, 'gradient')
    await preferences.set(GRADIENT, index)
  }

  private async load(): Promise<void> {
    const stored = await storedBackground()
    // The user may have chosen meanwhile.
    if (!this.state.isCustom) this.publish(stored)
  }
}

async function storedBackground(): Promise<ChatBackground> {
  const type = await preferences.text(TYPE)
  switch (type) {
    case undefined:
    case 'pattern':
      return defaultChatBackground
    case 'solid': {
      const color = await preferences.number(COLOR)
      if (color === undefined) return defaultChatBackground
      return { type, color: colorFromArgb(color), isCustom: true }
    }
    case 'image': {
      const imagePath = await preferences.text(IMAGE)
      return imagePath ? { type, imagePath, isCustom: true } : defaultChatBackground
    }
    default:
      return gradientBackground((await preferences.number(GRADIENT)) ?? 0)
  }
}

export const chatBackgroundProvider = notifierProvider(() => new ChatBackgroundNotifier())
