import { useRef } from 'react'
import { localized } from '@/core/i18n/localized'
import { lengthText } from '@/core/utils/lengthText'
import type { LibraryItem } from '@/platform/photoLibrary'
import { useNear } from '@/shared/widgets/media/useNear'
import { Spoken } from '@/shared/widgets/Spoken'
import { LibraryThumbnail } from './LibraryThumbnail'
import styles from './LibraryTile.module.css'

interface Props {
  item: LibraryItem
  /** Its place among the chosen ones, from 1 on; 0 when it is not one of them. */
  number: number
  isDisabled: boolean
  onChoose: () => void
}

/** One photo or video of the library. */
export function LibraryTile({ item, number, isDisabled, onChoose }: Props) {
  const tile = useRef<HTMLLIElement>(null)
  const isNear = useNear(tile)
  return (
    <li ref={tile} className={styles.tile}>
      <button type="button" aria-pressed={number > 0} disabled={isDisabled} onClick={onChoose}>
        {isNear && <LibraryThumbnail id={item.id} />}
        <Spoken>{localized(item.isVideo ? video : photo)}</Spoken>
        {item.isVideo && <span className={styles.time}>▶ {lengthOf(item)}</span>}
        <span className={styles.number}>{number || ''}</span>
      </button>
    </li>
  )
}

const lengthOf = ({ seconds }: LibraryItem) => lengthText(Math.floor(seconds))

const photo = { zhCN: '图片', zhTW: '圖片', en: 'Photo' }
const video = { zhCN: '视频', zhTW: '影片', en: 'Video' }
