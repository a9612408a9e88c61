import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { LinkUtils } from '@/core/utils/LinkUtils'
import { Button } from '@/shared/widgets/Button'
import { WebLinkText } from '@/shared/widgets/WebLinkText'
import OpenIcon from '~icons/ic/round-open-in-new'
import styles from './BulletinBody.module.css'
import { BulletinPhoto } from './BulletinPhoto'

interface Props {
  content: string
  /** Addresses or paths. */
  images: readonly string[]
  link?: URL
}

/** The whole text of a bulletin or announcement, its pictures and where it leads. */
export function BulletinBody({ content, images, link }: Props) {
  useLanguage()
  return (
    <div className={styles.body}>
      {content && <WebLinkText className={styles.content} text={content} />}
      {images.map((image) => (
        <BulletinPhoto key={image} source={image} />
      ))}
      {link && (
        <Button look="text" icon={<OpenIcon />} onClick={() => void LinkUtils.openLink(link.href)}>
          {localized(openLink)} · {link.host}
        </Button>
      )}
    </div>
  )
}

const openLink = { zhCN: '打开链接', zhTW: '開啟連結', en: 'Open link' }
