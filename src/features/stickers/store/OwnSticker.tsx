import { localized } from '@/core/i18n/localized'
import type { CustomEmojiItem } from '@/domain/stickers/CustomEmojiItem'
import { MediaThumbnail } from '@/shared/widgets/media/MediaThumbnail'
import BrokenIcon from '~icons/ic/outline-broken-image'
import words from '../PackHeading.module.css'
import styles from './rows.module.css'

/** The picture and its name in the list. */
export function OwnSticker({ sticker, name }: { sticker: CustomEmojiItem; name: string }) {
  return (
    <>
      <span className={styles.picture}>
        <MediaThumbnail
          source={sticker.source}
          decodeWidth={480}
          placeholder={null}
          failure={<BrokenIcon />}
        />
      </span>
      <span className={words.words}>
        <span className={words.name}>{name}</span>
        <span className={words.note}>{localized(howToMove)}</span>
      </span>
    </>
  )
}

const howToMove = {
  zhCN: '长按右侧拖动排序',
  zhTW: '長按右側拖動排序',
  en: 'Long press and drag on the right to reorder',
}
