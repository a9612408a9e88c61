import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import { readImagesFromClipboard } from '@/platform/clipboard'
import { useWindowEvent } from '@/shared/router/useWindowEvent'
import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import { passFocusOn } from '@/shared/utils/passFocusOn'
import { IconButton } from '@/shared/widgets/IconButton'
import PhotosIcon from '~icons/ic/outline-photo-library'
import CloseIcon from '~icons/ic/round-close'
import { useConversation } from '../../ConversationScope'
import { composerMediaProvider } from './composerMediaProvider'
import { StagedPicture } from './StagedPicture'
import styles from './StagedPictures.module.css'
import { stagedPicturesProvider } from './stagedPicturesProvider'

/** The pictures that go out with the next message. */
export function StagedPictures() {
  useLanguage()
  const { chatId } = useConversation()
  const media = useNotifier(composerMediaProvider(chatId))
  const pictures = useWatch(stagedPicturesProvider(chatId))
  // Also when the field has not got the focus.
  useWindowEvent('paste', (event) => {
    const pasted = event.clipboardData ? readImagesFromClipboard(event.clipboardData) : []
    if (pasted.length === 0) return
    event.preventDefault()
    void media.paste(pasted)
  })
  if (pictures.length === 0) return null
  return (
    <section ref={passFocusOn} className={styles.panel}>
      <header className={styles.header}>
        <PhotosIcon />
        <p className={styles.count}>{fill(localized(selected), { count: pictures.length })}</p>
        <IconButton
          className={styles.close}
          icon={<CloseIcon />}
          label={localized(removeAll)}
          title={localized(removeAll)}
          onMouseDown={keepKeyboard}
          onClick={() => media.removeAll()}
        />
      </header>
      <ul className={styles.strip}>
        {pictures.map((picture, index) => (
          <StagedPicture key={picture.file.path} picture={picture} number={index + 1} />
        ))}
      </ul>
    </section>
  )
}

const selected = {
  zhCN: '已选 {count} 张图片',
  zhTW: '已選 {count} 張圖片',
  en: '{count} {count:photo|photos} selected',
}

const removeAll = { zhCN: '移除待发图片', zhTW: '移除待傳圖片', en: 'Remove pending photos' }
