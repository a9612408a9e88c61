import { useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { messageEmojiFeedback } from '@/domain/stickers/messageEmoji'
import { pickPicture } from '@/features/mediaPicker/pickMedia'
import { useOpenCheck } from '@/shared/router/page'

/** Lets the user choose a picture that becomes a sticker. */
export function useAddSticker(): () => Promise<void> {
  const store = useNotifier(emojiStoreProvider)
  const isOpen = useOpenCheck()
  return async () => {
    try {
      const picture = await pickPicture()
      if (!picture || !isOpen()) return
      const isAdded = await store.addCustomEmoji(picture)
      if (isOpen()) AppSnackBar.show(messageEmojiFeedback(isAdded))
    } catch (error) {
      console.debug('[Emoji] No sticker made:', error)
      if (isOpen()) AppSnackBar.show(messageEmojiFeedback(false))
    }
  }
}
