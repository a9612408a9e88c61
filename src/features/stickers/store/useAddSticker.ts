import { useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { messageEmojiFeedback } from '@/domain/stickers/messageEmoji'
import { pickPicture } from '@/features/mediaPicker/pickMedia'
import { localFiles } from '@/platform/localFiles'
import { useOpenCheck } from '@/shared/router/page'

/** Lets the user choose a picture that becomes a sticker. */
export function useAddSticker(): () => Promise<void> {
  const store = useNotifier(emojiStoreProvider)
  const isOpen = useOpenCheck()
  return async () => {
    try {
      const picture = await pickPicture()
      if (!picture) return
      const addition = isOpen() ? await store.addCustomEmoji(picture) : 'failed'
      void localFiles.remove(picture.path)
      if (isOpen()) AppSnackBar.show(messageEmojiFeedback(addition))
    } catch (error) {
      console.debug('[Emoji] No sticker made:', error)
      if (isOpen()) AppSnackBar.show(messageEmojiFeedback('failed'))
    }
  }
}
