import { makerSite } from '@/core/constants/hosts'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import { StickerPack } from '@/domain/stickers/StickerPack'

/** Of a pack's drawing, in CSS pixels. */
export const PACK_SIZE = 48

export const countText = ({ stickerFiles }: StickerPack) =>
  fill(localized(packTexts.count), { count: stickerFiles.length })

/** What others are told about a pack. */
export function buildStickerPackShareText(pack: StickerPack): string {
  const words = localized(packTexts.recommendation)
  return `${words.replace('{name}', StickerPack.localizedName(pack))}\n${makerSite}/`
}

export const packTexts = {
  count: { zhCN: '{count} 个贴纸', zhTW: '{count} 個貼圖', en: '{count} stickers' },
  install: { zhCN: '安装', zhTW: '安裝', en: 'Install' },
  recommendation: {
    zhCN: '我在Brindo发现了“{name}”贴纸包，快来看看：',
    zhTW: '我在Brindo發現了「{name}」貼圖包，快來看看：',
    en: 'Check out the "{name}" sticker pack in Brindo:',
  },
} satisfies Record<string, Texts>
