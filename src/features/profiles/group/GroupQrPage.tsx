import { type ReactNode, useState } from 'react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { buildGroupQrPayload } from '@/core/utils/qrPayload'
import { hasAlbum, saveToAlbum } from '@/platform/album'
import { canShareFile, share } from '@/platform/share'
import { useRouter } from '@/shared/router/appRouterProvider'
import { useOpenCheck } from '@/shared/router/page'
import { locationFor } from '@/shared/router/routeTable'
import { clampLines } from '@/shared/utils/clampLines'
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

const FILE_NAME = 'group-qr'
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
  const isOpen = useOpenCheck()
  const [isBusy, setBusy] = useState(false)
  const hand = async (take: (picture: File) => Promise<unknown>) => {
    setBusy(true)
    try {
      await take(await qrPicture(payload, PICTURE_SIZE, `${FILE_NAME}.png`))
    } catch (error) {
      console.debug('[Group] The code was not exported:', error)
      if (isOpen()) AppSnackBar.error(localized(texts.failed))
    }
    if (isOpen()) setBusy(false)
  }
  const save = async (picture: File) => {
    await saveToAlbum(picture, FILE_NAME)
    if (hasAlbum() && isOpen()) AppSnackBar.success(localized(texts.saved))
  }
  const canShare = canShareFile(new File([], `${FILE_NAME}.png`, { type: 'image/png' }))
  return (
    <div className={styles.exports}>
      {canShare && (
        <Export
          icon={<ShareIcon />}
          label={text('share')}
          isBusy={isBusy}
          onTap={() => void hand((picture) => share({ files: [picture] }))}
        />
      )}
      <Export
        icon={<DownloadIcon />}
        label={text('download')}
        isBusy={isBusy}
        onTap={() => void hand(save)}
      />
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
  saved: {
    zhCN: '二维码已保存到相册',
    zhTW: '二維碼已儲存到相簿',
    en: 'QR code saved to Photos',
  },
  failed: {
    zhCN: '操作未完成，请检查权限后重试',
    zhTW: '操作未完成，請檢查權限後重試',
    en: 'Could not export the QR code. Check permissions and try again.',
  },
} satisfies Record<string, Texts>
