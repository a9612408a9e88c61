import type { ReactNode } from 'react'
import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { StickerPack } from '@/domain/stickers/StickerPack'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import styles from './PackHeading.module.css'

interface Props {
  pack: StickerPack
  /** Of its drawing, in CSS pixels. */
  size: number
  badge?: ReactNode
  /** Stands under its name. */
  note: string
}

/** What stands for a pack: a drawing, its name, and a few words. */
export function PackHeading({ pack, size, badge, note }: Props) {
  const { previewFile, previewEmoji } = pack
  return (
    <>
      <VisibleLottie asset={EmojiAnimations.getPath(previewFile)} size={size}>
        {previewEmoji}
      </VisibleLottie>
      <span className={styles.words}>
        <span className={styles.name}>
          {StickerPack.localizedName(pack)}
          {badge}
        </span>
        <span className={styles.note}>{note}</span>
      </span>
    </>
  )
}
