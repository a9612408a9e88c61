import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { canShareFile, saveToDevice, share } from '@/platform/share'
import { IconButton } from '@/shared/widgets/IconButton'
import SaveIcon from '~icons/ic/round-download'
import ShareIcon from '~icons/ic/round-share'
import { MediaPage } from './MediaPage'
import styles from './PhotoFilePage.module.css'
import { ZoomablePhoto } from './photo/ZoomablePhoto'

interface Props {
  file: File
  /** Where the file lies on this device. */
  path: string
}

/** A photo that came as a file: it shows its name, and other apps may have it. */
export function PhotoFilePage({ file, path }: Props) {
  return (
    <MediaPage
      title={file.name}
      bar={
        <span className={styles.name} aria-hidden>
          {file.name}
        </span>
      }
      actions={<HandOnButton file={file} />}
    >
      <ZoomablePhoto source={path} name={file.name} />
    </MediaPage>
  )
}

function HandOnButton({ file }: { file: File }) {
  useLanguage()
  return canShareFile(file) ? (
    <IconButton
      icon={<ShareIcon />}
      label={localized({ zhCN: '分享图片', zhTW: '分享圖片', en: 'Share image' })}
      onClick={() => void share({ files: [file] })}
    />
  ) : (
    <IconButton
      icon={<SaveIcon />}
      label={localized({ zhCN: '保存图片', zhTW: '儲存圖片', en: 'Save image' })}
      onClick={() => saveToDevice(file, file.name)}
    />
  )
}
