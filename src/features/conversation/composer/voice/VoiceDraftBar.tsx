import type { Ref } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { IconButton } from '@/shared/widgets/IconButton'
import { Spinner } from '@/shared/widgets/Spinner'
import CloseIcon from '~icons/ic/round-close'
import styles from './VoiceDraftBar.module.css'

interface Props {
  ref: Ref<HTMLDivElement>
  hasFailed: boolean
  onCancel: () => void
  onSendAudio: () => void
}

/** Stands in place of the button while a note is turned into text. */
export function VoiceDraftBar({ ref, hasFailed, onCancel, onSendAudio }: Props) {
  useLanguage()
  return (
    <div ref={ref} className={styles.bar} tabIndex={-1}>
      <IconButton
        className={styles.close}
        icon={<CloseIcon />}
        label={text('cancel')}
        title={text('cancel')}
        onClick={onCancel}
      />
      <span className={styles.status} role="status">
        {!hasFailed && <Spinner size={14} />}
        <span className={styles.words}>{localized(hasFailed ? noResult : recognizing)}</span>
      </span>
      <button type="button" className={styles.send} onClick={onSendAudio}>
        {localized(sendAudio)}
      </button>
    </div>
  )
}

const recognizing = { zhCN: '正在识别…', zhTW: '正在識別…', en: 'Recognizing…' }
const noResult = { zhCN: '未识别', zhTW: '未識別', en: 'No result' }
const sendAudio = { zhCN: '发原语音', zhTW: '發原語音', en: 'Send audio' }
