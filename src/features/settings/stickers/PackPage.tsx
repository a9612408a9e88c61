import { EmojiAnimations } from '@/core/constants/EmojiAnimations'
import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import type { StickerPack } from '@/domain/stickers/StickerPack'
import { PackHeading } from '@/features/stickers/PackHeading'
import { useClose } from '@/shared/router/page'
import { VisibleLottie } from '@/shared/widgets/emoji/VisibleLottie'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import { InstallButton } from './InstallButton'
import { countText, PACK_SIZE } from './packTexts'
import styles from './stickers.module.css'

const SIZE = 64

/** Everything that is in a pack. */
export function PackPage({ pack }: { pack: StickerPack }) {
  useLanguage()
  const close = useClose()
  const isInstalled = useWatch(emojiStoreProvider, ({ installedPackIds }) =>
    installedPackIds.includes(pack.id),
  )
  return (
    <PreferenceSurface title={localized(title)}>
      <PreferenceGroup>
        <div className={styles.pack}>
          <div className={styles.heading}>
            <PackHeading pack={pack} size={PACK_SIZE} note={countText(pack)} />
          </div>
          {!isInstalled && <InstallButton pack={pack} onInstalled={close} />}
        </div>
      </PreferenceGroup>
      <div className={styles.grid}>
        {pack.stickerFiles.map((file) => (
          <VisibleLottie key={file} asset={EmojiAnimations.getPath(file)} size={SIZE}>
            {EmojiAnimations.findByFile(file)?.emoji}
          </VisibleLottie>
        ))}
      </div>
    </PreferenceSurface>
  )
}

const title = { zhCN: '表情包详情', zhTW: '貼圖包詳情', en: 'Sticker pack' }
