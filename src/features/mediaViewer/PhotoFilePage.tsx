import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { mediaFile } from '@/domain/media/mediaFile'
import { share } from '@/platform/share'
import { IconButton } from '@/shared/widgets/IconButton'
import ShareIcon from '~icons/ic/round-share'
import { MediaPage } from './MediaPage'
import styles from './PhotoFilePage.module.css'
import { ZoomablePhoto } from './photo/ZoomablePhoto'

interface Props {
  source: string
  fileName: string
}

/** A photo that came as a file: it shows its name, and other apps may have it. */
export function PhotoFilePage({ source, fileName }: Props) {
  useLanguage()
  const handOn = async () => {
    const file = await mediaFile(source)
    await share({ files: [new File([file], fileName, { type: file.type })] })
  }
  return (
    <MediaPage
      title={fileName}
      bar={
        <span className={styles.name} aria-hidden>
          {fileName}
        </span>
      }
      actions={
        <IconButton
          icon={<ShareIcon />}
          label={localized({ zhCN: '分享图片', zhTW: '分享圖片', en: 'Share image' })}
          onClick={() => void handOn()}
        />
      }
    >
      <ZoomablePhoto source={source} name={fileName} />
    </MediaPage>
  )
}
