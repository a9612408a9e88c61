import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { fileSizeText } from '@/core/utils/fileSizeText'
import { safeFileName } from '@/domain/attachments/safeFileName'
import { useAttachment } from '@/features/attachments/useAttachment'
import { FileTile } from '@/shared/widgets/files/FileTile'
import { fileKindOf } from '@/shared/widgets/files/fileKindOf'
import { Spoken } from '@/shared/widgets/Spoken'
import { useMessageActions } from './BubbleScope'
import styles from './FileBubble.module.css'
import type { BubbleProps } from './MessageBubble'
import { DeliveryStatus } from './parts/DeliveryStatus'
import { SentAt } from './parts/MessageFacts'

/** A file: the first tap fetches it, the next one opens it. */
export function FileBubble({ row: { message } }: BubbleProps) {
  useLanguage()
  const { mediaUrl = '', fileName = '', mediaSize = 0, status, uploadProgress } = message
  const file = useAttachment({ source: mediaUrl, name: fileName })
  const isPicked = useMessageActions() === undefined
  const isSending = status === 'sending'
  const progress = isSending ? uploadProgress : file.status === 'coming' ? file.progress : undefined
  const name = fileName && safeFileName(fileName)
  return (
    <button
      type="button"
      className={styles.bubble}
      disabled={isPicked || isSending || mediaUrl === ''}
      onClick={() => void file.tap()}
    >
      <FileTile name={name} status={isSending ? 'away' : file.status} progress={file.progress} />
      <span className={styles.words}>
        <span className={styles.name}>{name || text('file')}</span>
        <span className={styles.facts}>
          {progress !== undefined && (
            <b style={{ color: fileKindOf(name).color }}>{Math.round(progress * 100)}%</b>
          )}
          <span className={styles.size}>{fileSizeText(mediaSize)}</span>
          <SentAt time={message.createdAt} />
          <DeliveryStatus message={message} />
        </span>
      </span>
      <Spoken>{localized(nextSteps[file.status])}</Spoken>
    </button>
  )
}

const nextSteps: Record<'away' | 'coming' | 'here', Texts> = {
  away: { zhCN: '下载', zhTW: '下載', en: 'Download' },
  coming: { zhCN: '下载中', zhTW: '下載中', en: 'Downloading' },
  here: { zhCN: '打开', zhTW: '開啟', en: 'Open' },
}
