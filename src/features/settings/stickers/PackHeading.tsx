import type { ReactNode } from 'react'
import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { StickerPack } from '@/domain/stickers/StickerPack'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import { countText } from './packTexts'
import styles from './stickers.module.css'

const SIZE = 48

/** What stands for a pack: a drawing, its name, and how much is in it. */
export function PackHeading({ pack, badge }: { pack: StickerPack; badge?: ReactNode }) {
  const { previewFile, previewEmoji } = pack
  return (
    <>
      <VisibleLottie asset={EmojiAnimations.getPath(previewFile)} size={SIZE}>
        {previewEmoji}
      </VisibleLottie>
      <span className={styles.words}>
        <span className={styles.name}>
          {StickerPack.localizedName(pack)}
          {badge}
        </span>
        <span className={styles.count}>{countText(pack)}</span>
      </span>
    </>
  )
}
