import type { ReactNode } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { buildGroupQrPayload } from '@/core/utils/qrPayload'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { clampLines } from '@/shared/utils/clampLines'
import { usePictureExport } from '@/shared/utils/usePictureExport'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { IconButton } from '@/shared/widgets/IconButton'
import { Page } from '@/shared/widgets/Page'
import { QrCode, qrPicture } from '@/shared/widgets/QrCode'
import { Spoken } from '@/shared/widgets/Spoken'
import DownloadIcon from '~icons/ic/round-download'
import ScanIcon from '~icons/ic/round-qr-code-scanner'
import ShareIcon from '~icons/ic/round-share'
import { membersText } from '../parts/shownNames'
import styles from './GroupQrPage.module.css'

interface Props {
  group: {
    readonly chatId: string
    readonly name: string
    readonly avatar: string | undefined
    readonly memberCount: number
    /** What lets others in. */
    readonly invitation: string
  }
}

/** Pixels: three times as many as on the page. */
const PICTURE_SIZE = 3 * 227

/** A card that lets others into the group when they scan it. */
export function GroupQrPage({ group }: Props) {
  useLanguage()
  const { chatId, name, avatar, memberCount, invitation } = group
  const router = useRouter()
  const payload = buildGroupQrPayload(invitation)
  const scan = () => void router.push(locationFor('qrScanner'))
  return (
    <div className={styles.page}>
      <Page
        title={localized(texts.title)}
        actions={<IconButton icon={<ScanIcon />} label={text('scan_qr_code')} onClick={scan} />}
      >
        <div className={styles.middle}>
          <div className={styles.card}>
            <AvatarWidget name={name} avatarUrl={avatar} userId={chatId} size={77} />
            <p className={styles.name}>
              <span style={clampLines(2)}>{name}</span>
              <Spoken>{membersText(memberCount)}</Spoken>
            </p>
            <div className={styles.code}>
              <QrCode text={payload} label={localized(texts.title)} />
            </div>
            <p className={styles.hint}>{localized(texts.hint)}</p>
          </div>
          <Exports payload={payload} />
        </div>
      </Page>
    </div>
  )
}

function Exports({ payload }: { payload: string }) {
  const { isBusy, save, share } = usePictureExport({
    name: 'group-qr',
    draw: () => qrPicture(payload, PICTURE_SIZE),
    failed: texts.failed,
  })
  return (
    <div className={styles.exports}>
      {share && <Export icon={<ShareIcon />} label={text('share')} isBusy={isBusy} onTap={share} />}
      <Export icon={<DownloadIcon />} label={text('download')} isBusy={isBusy} onTap={save} />
    </div>
  )
}

interface ExportProps {
  icon: ReactNode
  label: string
  isBusy: boolean
  onTap: () => void
}

function Export({ icon, label, isBusy, onTap }: ExportProps) {
  return (
    <button type="button" className={styles.export} disabled={isBusy} onClick={onTap}>
      <span className={styles.disc}>{icon}</span>
      {label}
    </button>
  )
}

const texts = {
  title: { zhCN: '群二维码', zhTW: '群二維碼', en: 'Group QR code' },
  hint: {
    zhCN: '扫一扫即可加入群组',
    zhTW: '掃一掃即可加入群組',
    en: 'Scan the code to join the group chat',
  },
  failed: {
    zhCN: '操作未完成，请检查权限后重试',
    zhTW: '操作未完成，請檢查權限後重試',
    en: 'Could not export the QR code. Check permissions and try again.',
  },
} satisfies Record<string, Texts>
