import { localized, type Texts } from '@/core/i18n/localized'
import { WireType } from './models/WireType'

const notes: Readonly<Record<number, Texts>> = {
  [WireType.image]: { zhCN: '[加密图片]', zhTW: '[加密圖片]', en: '[Encrypted photo]' },
  [WireType.video]: { zhCN: '[加密视频]', zhTW: '[加密影片]', en: '[Encrypted video]' },
  [WireType.voice]: { zhCN: '[加密语音]', zhTW: '[加密語音]', en: '[Encrypted voice]' },
  [WireType.file]: { zhCN: '[加密文件]', zhTW: '[加密文件]', en: '[Encrypted file]' },
  [WireType.location]: { zhCN: '[加密位置]', zhTW: '[加密位置]', en: '[Encrypted location]' },
  [WireType.contact]: { zhCN: '[加密名片]', zhTW: '[加密名片]', en: '[Encrypted contact]' },
}

const other: Texts = { zhCN: '[加密消息]', zhTW: '[加密消息]', en: '[Encrypted message]' }

/** Stands in for a message that cannot be opened. */
export function closedMessageText(type: unknown): string {
  return localized((typeof type === 'number' && notes[type]) || other)
}
