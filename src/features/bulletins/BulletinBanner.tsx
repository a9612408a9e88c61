import { localized } from '@/core/i18n/localized'
import { LinkUtils } from '@/core/utils/LinkUtils'
import type { BulletinInbox } from '@/domain/bulletins/BulletinInbox'
import { useClose } from '@/shared/router/page'
import { useWindowPreview } from '@/shared/router/useWindowPreview'
import { AnnouncementTicker } from '@/shared/widgets/AnnouncementTicker'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'
import { showDialog } from '@/shared/widgets/showDialog'
import MegaphoneIcon from '~icons/ic/round-campaign'
import ChevronIcon from '~icons/ic/round-chevron-right'
import styles from './BulletinBanner.module.css'

/** The service's line of the day. A tap follows its link or shows the whole text. */
export function BulletinBanner({ inbox }: { inbox: BulletinInbox }) {
  const { bannerText, bannerLink } = inbox
  const open = () => {
    if (bannerLink) void LinkUtils.openLink(bannerLink.href)
    else void showDialog(<WholeText text={bannerText} />)
  }
  return (
    <button type="button" className={styles.banner} onClick={open}>
      <MegaphoneIcon className={styles.icon} />
      <AnnouncementTicker key={bannerText} text={bannerText} />
      {bannerLink && <ChevronIcon className={styles.icon} />}
    </button>
  )
}

function WholeText({ text }: { text: string }) {
  const close = useClose()
  useWindowPreview()
  const ok = (
    <Button look="text" onClick={() => close()}>
      {localized({ zhCN: '确定', zhTW: '確定', en: 'OK' })}
    </Button>
  )
  return (
    <DialogContent actions={ok}>
      <span className={styles.wholeText}>{text}</span>
    </DialogContent>
  )
}
