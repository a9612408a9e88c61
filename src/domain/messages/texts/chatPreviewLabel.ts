import { localized } from '@/core/i18n/localized'

const labels = {
  photo: { zhCN: '[图片]', zhTW: '[圖片]', en: '[Photo]' },
  video: { zhCN: '[视频]', zhTW: '[影片]', en: '[Video]' },
  voice: { zhCN: '[语音]', zhTW: '[語音]', en: '[Voice message]' },
  file: { zhCN: '[文件]', zhTW: '[檔案]', en: '[File]' },
  location: { zhCN: '[位置]', zhTW: '[位置]', en: '[Location]' },
  sticker: { zhCN: '[表情]', zhTW: '[貼圖]', en: '[Sticker]' },
  contact: { zhCN: '[联系人名片]', zhTW: '[聯絡人名片]', en: '[Contact card]' },
  call: { zhCN: '[通话]', zhTW: '[通話]', en: '[Call]' },
  redPacket: { zhCN: '[红包]', zhTW: '[紅包]', en: '[Red packet]' },
  transfer: { zhCN: '[转账]', zhTW: '[轉帳]', en: '[Transfer]' },
  message: { zhCN: '[消息]', zhTW: '[訊息]', en: '[Message]' },
  /** Nothing of a message that burns after reading is shown outside its conversation. */
  burnAfterRead: { zhCN: '[阅后即焚消息]', zhTW: '[閱後即焚訊息]', en: '[Burn after reading]' },
} as const

export type PreviewLabel = keyof typeof labels

/** What stands in place of a message that is no text. */
export function chatPreviewLabel(label: PreviewLabel): string {
  return localized(labels[label])
}

/** Server and cache keep this label as a text, in the language of whoever wrote it. */
export function isBurnAfterReadLabel(text: string): boolean {
  return Object.values<string>(labels.burnAfterRead).includes(text)
}
