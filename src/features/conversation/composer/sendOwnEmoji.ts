import type { MessageListNotifier } from '@/domain/messages/MessageListNotifier'
import type { PickedPicture } from '@/features/stickers/EmojiPick'
import { isLocalPath, localFiles } from '@/platform/localFiles'

/** To others one of the user's own emojis is a picture. False when it is gone from this device. */
export async function sendOwnEmoji(
  messages: MessageListNotifier,
  { source, width, height }: PickedPicture,
  burnAfterRead: boolean,
): Promise<boolean> {
  const options = { burnAfterRead, width, height }
  if (!isLocalPath(source)) {
    void messages.sendImageByUrl(source, options)
    return true
  }
  const file = await localFiles.open(source)
  if (!file) return false
  // The message takes its file with it.
  const copy = localFiles.keep(await file.blob(), file.name)
  void messages.sendImageMessage(copy.path, options)
  return true
}
