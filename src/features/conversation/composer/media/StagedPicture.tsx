import { useNotifier } from '@/core/container/react'
import { fill, localized } from '@/core/i18n/localized'
import type { ChosenMedia } from '@/features/mediaPicker/readMedia'
import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import { passFocusOn } from '@/shared/utils/passFocusOn'
import { LocalThumbnail } from '@/shared/widgets/media/LocalThumbnail'
import PhotoIcon from '~icons/ic/outline-photo'
import CloseIcon from '~icons/ic/round-close'
import CropIcon from '~icons/ic/round-crop'
import RepeatIcon from '~icons/ic/round-repeat'
import { useConversation } from '../../ConversationScope'
import { composerMediaProvider } from './composerMediaProvider'
import { canCrop } from './cropPicture'
import styles from './StagedPictures.module.css'
import { stagedPicturesProvider } from './stagedPicturesProvider'

interface Props {
  picture: ChosenMedia
  /** Its place among the others, from 1 on. */
  number: number
}

/** One picture, with what can be done to it before it goes out. */
export function StagedPicture({ picture, number }: Props) {
  const { chatId } = useConversation()
  const staged = useNotifier(stagedPicturesProvider(chatId))
  const media = useNotifier(composerMediaProvider(chatId))
  const isCroppable = canCrop(picture)
  return (
    <li ref={passFocusOn} className={styles.picture}>
      <button
        type="button"
        className={styles.thumbnail}
        disabled={!isCroppable}
        aria-label={fill(localized(isCroppable ? crop : photo), { number })}
        onMouseDown={keepKeyboard}
        onClick={() => void media.crop(picture)}
      >
        <LocalThumbnail path={picture.file.path} placeholder={<PhotoIcon />} />
        {isCroppable && <CropIcon className={styles.badge} />}
        {picture.kind === 'gif' && <RepeatIcon className={styles.badge} />}
      </button>
      <button
        type="button"
        className={styles.remove}
        aria-label={fill(localized(remove), { number })}
        onMouseDown={keepKeyboard}
        onClick={() => staged.remove(picture)}
      >
        <CloseIcon />
      </button>
    </li>
  )
}

const photo = { zhCN: '图片 {number}', zhTW: '圖片 {number}', en: 'Photo {number}' }
const crop = { zhCN: '裁剪图片 {number}', zhTW: '裁剪圖片 {number}', en: 'Crop photo {number}' }
const remove = { zhCN: '移除图片 {number}', zhTW: '移除圖片 {number}', en: 'Remove photo {number}' }
