import { fill, localized, type Texts } from '@/core/i18n/localized'
import type { StickerPack } from '@/domain/stickers/StickerPack'

export const stickerCount = ({ stickerFiles }: StickerPack) =>
  fill(localized(packTexts.count), { count: stickerFiles.length })

export const packTexts = {
  count: { zhCN: '{count} 个表情', zhTW: '{count} 個表情', en: '{count} {count:sticker|stickers}' },
  added: { zhCN: '已添加', zhTW: '已新增', en: 'Added' },
  add: { zhCN: '添加', zhTW: '新增', en: 'Add' },
  remove: { zhCN: '移除', zhTW: '移除', en: 'Remove' },
} satisfies Record<string, Texts>
