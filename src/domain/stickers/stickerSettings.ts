import { aSwitch, storedProvider } from '@/core/container/storedProvider'

/** Whether stickers move by themselves in conversations. */
export const playsStickersProvider = storedProvider(aSwitch('auto_play_stickers', true))

/** Whether a sticker moves when the user sends it, also where stickers stand still. */
export const playsSentStickersProvider = storedProvider(aSwitch('show_animation_on_send', true))

/** Whether emojis are offered that the user has not picked yet. */
export const suggestsEmojisProvider = storedProvider(aSwitch('emoji_suggestions', true))
