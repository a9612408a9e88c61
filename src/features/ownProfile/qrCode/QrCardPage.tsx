import type { ReactNode } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { publicIdWithValue } from '@/core/i18n/publicIdTexts'
import { clampLines } from '@/shared/utils/clampLines'
import { copyId } from '@/shared/utils/copyId'
import { usePictureExport } from '@/shared/utils/usePictureExport'
import { Button } from '@/shared/widgets/Button'
import { QrCode } from '@/shared/widgets/QrCode'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import DownloadIcon from '~icons/ic/round-download'
import ShareIcon from '~icons/ic/round-share'
import { drawQrCard } from './drawQrCard'
import type { QrCardContent } from './QrCardContent'
import styles from './QrCardPage.module.css'

interface Props {
  title: string
  /** As the page shows it; the card's own picture is for the export. */
  picture: ReactNode
  card: QrCardContent
  /** Between the card and what can be done with it. */
  children?: ReactNode
}

/** A card with a code for others to scan, which can be kept and passed on as a picture. */
export function QrCardPage({ title, picture, card, children }: Props) {
  useLanguage()
  return (
    <PreferenceSurface title={title} inverse>
      <div className={styles.page}>
        <div className={styles.card}>
          {picture}
          <p className={styles.name} style={clampLines(1)}>
            {card.name}
          </p>
          {card.id && (
            <button type="button" className={styles.id} onClick={() => void copyId(card.id ?? '')}>
              {publicIdWithValue(card.id)}
            </button>
          )}
          {card.payload ? (
            <>
              <div className={styles.code}>
                <QrCode text={card.payload} label={title} />
              </div>
              <p className={styles.hint}>{card.hint}</p>
            </>
          ) : (
            <p className={styles.missing}>{localized(texts.missing)}</p>
          )}
        </div>
        {children}
        <Exports card={card} />
      </div>
    </PreferenceSurface>
  )
}

function Exports({ card }: { card: QrCardContent }) {
  const { isBusy, save, share } = usePictureExport({
    name: 'brindo-qr',
    draw: () => drawQrCard(card),
    failed: texts.failed,
  })
  const disabled = isBusy || card.payload === ''
  return (
    <div className={styles.exports}>
      <Button look="outlined" icon={<DownloadIcon />} disabled={disabled} onClick={save}>
        {localized(texts.save)}
      </Button>
      {share && (
        <Button look="outlined" icon={<ShareIcon />} disabled={disabled} onClick={share}>
          {localized(texts.share)}
        </Button>
      )}
    </div>
  )
}

const texts = {
  missing: { zhCN: '二维码暂不可用', zhTW: '二維碼暫不可用', en: 'QR code unavailable' },
  save: { zhCN: '保存', zhTW: '儲存', en: 'Save' },
  share: { zhCN: '转发', zhTW: '轉發', en: 'Share' },
  failed: {
    zhCN: '操作未完成，请检查权限后重试',
    zhTW: '操作未完成，請檢查權限後重試',
    en: 'Could not complete this action. Check permissions and try again.',
  },
} satisfies Record<string, Texts>
