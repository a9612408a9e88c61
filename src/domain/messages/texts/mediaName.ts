import { fill, localized } from '@/core/i18n/localized'
import { clockText } from '@/core/utils/clockText'
import { isGifRow } from '../isGifRow'
import type { MessageItem } from '../MessageItem'

/** What a picture or video is called where it is only heard: "Photo from Bob, 10:53". */
export function mediaName(message: MessageItem): string {
  const { type, isMe, senderName, createdAt } = message
  const kind = type === 'video' ? 'video' : isGifRow(message) ? 'gif' : 'photo'
  const name = isMe ? localized(me) : senderName
  return fill(localized(names[kind]), { name, time: clockText(createdAt) })
}

const me = { zhCN: '我', zhTW: '我', en: 'you' }

const names = {
  photo: {
    zhCN: '{name}的照片，{time}',
    zhTW: '{name}的照片，{time}',
    en: 'Photo from {name}, {time}',
  },
  gif: {
    zhCN: '{name}的动图，{time}',
    zhTW: '{name}的動圖，{time}',
    en: 'GIF from {name}, {time}',
  },
  video: {
    zhCN: '{name}的视频，{time}',
    zhTW: '{name}的影片，{time}',
    en: 'Video from {name}, {time}',
  },
}
