import { useRef } from 'react'
import { asyncFamily } from '@/core/container/provider'
import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { lengthText } from '@/core/utils/lengthText'
import { type LibraryContent, type LibraryItem, photoLibrary } from '@/platform/photoLibrary'
import { useNear } from '@/shared/widgets/media/useNear'
import { Spoken } from '@/shared/widgets/Spoken'
import PhotoIcon from '~icons/ic/outline-photo'
import styles from './LibraryTile.module.css'
import { recentMediaProvider } from './recentMediaProvider'

/** One photo or video of the library, with its number among the chosen ones. */
export function LibraryTile({ item, content }: { item: LibraryItem; content: LibraryContent }) {
  const media = useNotifier(recentMediaProvider(content))
  const number = useWatch(recentMediaProvider(content), ({ chosen }) => chosen.indexOf(item) + 1)
  const isFinishing = useWatch(recentMediaProvider(content), (state) => state.isFinishing)
  const tile = useRef<HTMLLIElement>(null)
  const isNear = useNear(tile)
  const choose = () => {
    if (!media.toggle(item)) AppSnackBar.show(localized(separately))
  }
  return (
    <li ref={tile} className={styles.tile}>
      <button type="button" aria-pressed={number > 0} disabled={isFinishing} onClick={choose}>
        {isNear && <Thumbnail id={item.id} />}
        <Spoken>{localized(item.isVideo ? video : photo)}</Spoken>
        {item.isVideo && <span className={styles.time}>▶ {lengthOf(item)}</span>}
        <span className={styles.number}>{number || ''}</span>
      </button>
    </li>
  )
}

const thumbnailProvider = asyncFamily((_, id: string) => photoLibrary.thumbnail(id), {
  releaseAfter: 0,
})

function Thumbnail({ id }: { id: string }) {
  const { value } = useWatch(thumbnailProvider(id))
  return value ? <img className={styles.picture} src={value} alt="" /> : <PhotoIcon />
}

const lengthOf = ({ seconds }: LibraryItem) => lengthText(Math.floor(seconds))

const photo = { zhCN: '图片', zhTW: '圖片', en: 'Photo' }
const video = { zhCN: '视频', zhTW: '影片', en: 'Video' }

const separately = {
  zhCN: '图片和视频请分开发送',
  zhTW: '圖片和影片請分開傳送',
  en: 'Select photos and videos separately',
}
