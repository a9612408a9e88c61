import { fill, localized } from '@/core/i18n/localized'
import { messageKinds } from '@/domain/messages/messageKinds'
import { gifDisplayCaption } from '@/domain/messages/sending/chatGif'
import type { ChosenMedia } from '@/features/mediaPicker/readMedia'
import type { Sending } from '../Sending'

/** Each picture is a message; the first one carries the caption. */
export function sendPictures(
  sending: Sending,
  pictures: readonly ChosenMedia[],
  caption: string,
): void {
  const { messages, burnAfterRead } = sending
  const images = pictures.map(({ file, size }, index) => ({
    path: file.path,
    burnAfterRead,
    caption: index === 0 ? gifDisplayCaption(caption) : '',
    ...size,
  }))
  void messages.sendImageMessages(images)
  const count = pictures.length
  const text = count > 1 ? fill(localized(several), { count }) : localized(messageKinds.image.label)
  sending.showSent({ text, type: 'image', burnAfterRead })
}

const several = { zhCN: '[{count}张图片]', zhTW: '[{count}張圖片]', en: '[{count} photos]' }
