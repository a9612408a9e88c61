import { useNotifier } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import { StickerPack } from '@/domain/stickers/StickerPack'
import { PackHeading } from '@/features/stickers/PackHeading'
import { useNavigator } from '@/shared/router/page'
import { shareText } from '@/shared/utils/shareText'
import { IconButton } from '@/shared/widgets/IconButton'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import DeleteIcon from '~icons/ic/outline-delete'
import EyeIcon from '~icons/ic/outline-remove-red-eye'
import ShareIcon from '~icons/ic/outline-share'
import MoreIcon from '~icons/ic/round-more-horiz'
import { PackPage } from './PackPage'
import { buildStickerPackShareText, countText, PACK_SIZE } from './packTexts'
import styles from './stickers.module.css'

/** Offers what can be done with a pack that the user has. */
export function PackOptionsButton({ pack }: { pack: StickerPack }) {
  const navigator = useNavigator()
  const store = useNotifier(emojiStoreProvider)
  const name = StickerPack.localizedName(pack)
  const remove = () => {
    GlobalHaptics.medium()
    void store.removePack(pack.id)
  }
  const share = () =>
    void shareText({ title: `Brindo - ${name}`, text: buildStickerPackShareText(pack) })
  const offer = () => {
    GlobalHaptics.selection()
    void showActionSheet({
      preview: (
        <div className={styles.heading}>
          <PackHeading pack={pack} size={PACK_SIZE} note={countText(pack)} />
        </div>
      ),
      actions: [
        {
          label: text('preview'),
          icon: <EyeIcon />,
          onTap: () => void navigator.push(<PackPage pack={pack} />),
        },
        { label: text('share'), icon: <ShareIcon />, onTap: share },
        {
          label: localized(texts.remove),
          icon: <DeleteIcon />,
          destructive: true,
          onTap: remove,
        },
      ],
    })
  }
  return <IconButton icon={<MoreIcon />} label={`${text('more')}: ${name}`} onClick={offer} />
}

const texts = {
  remove: { zhCN: '卸载', zhTW: '卸載', en: 'Uninstall' },
} satisfies Record<string, Texts>
