import { useState } from 'react'
import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { useContainer, useNotifier } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { favoriteCodeForEmoji } from '@/domain/stickers/favoriteCodes'
import { StickerPack } from '@/domain/stickers/StickerPack'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import { PackHeading } from '../PackHeading'
import { FavoriteButton } from './FavoriteButton'
import styles from './PackSheet.module.css'
import { packTexts, stickerCount } from './packTexts'

/** What a pack looks like, before or after one has it. */
export function PackSheet({ pack }: { pack: StickerPack }) {
  useLanguage()
  const close = useClose()
  const container = useContainer()
  const store = useNotifier(emojiStoreProvider)
  /** As it was at first: the button keeps its word while the sheet goes. */
  const [isAdded] = useState(() =>
    container.read(emojiStoreProvider).installedPackIds.includes(pack.id),
  )
  const finish = async () => {
    await (isAdded ? store.removePack(pack.id) : store.addPack(pack.id))
    close()
  }
  return (
    <div className={styles.sheet}>
      <div className={styles.heading}>
        <PackHeading pack={pack} size={42} note={stickerCount(pack)} />
        <FavoriteButton code={favoriteCodeForEmoji(pack.previewEmoji)} />
      </div>
      <p className={styles.description}>{StickerPack.localizedDescription(pack)}</p>
      <div className={styles.grid}>
        {pack.stickerFiles.map((file) => (
          <VisibleLottie key={file} asset={EmojiAnimations.getPath(file)} size={40}>
            {EmojiAnimations.findByFile(file)?.emoji}
          </VisibleLottie>
        ))}
      </div>
      <Button className={styles.end} wide onClick={() => void finish()}>
        {localized(isAdded ? packTexts.remove : packTexts.add)}
      </Button>
    </div>
  )
}
