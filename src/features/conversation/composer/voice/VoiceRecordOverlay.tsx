import type { KeyboardEvent } from 'react'
import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { voiceRecordProvider } from '@/domain/voice/voiceRecordProvider'
import CloseIcon from '~icons/ic/round-close'
import MicrophoneIcon from '~icons/ic/round-mic'
import TextIcon from '~icons/ic/round-text-fields'
import type { VoiceRelease } from './HoldToTalkNotifier'
import styles from './VoiceRecordOverlay.module.css'

interface Props {
  release: VoiceRelease
  isLocked: boolean
  /** Where nobody holds the button, the two targets can be pressed. */
  onEnd: (release: VoiceRelease) => void
}

/** Above the button while somebody speaks: how long, how loud, and where else the finger may go. */
export function VoiceRecordOverlay({ release, isLocked, onEnd }: Props) {
  useLanguage()
  const target = (name: VoiceRelease) => ({
    type: 'button' as const,
    className: styles.target,
    'data-release': name,
    'data-chosen': release === name,
    onClick: () => isLocked && onEnd(name),
    onKeyDown: ({ key }: KeyboardEvent) => key === 'Escape' && onEnd('cancel'),
  })
  return (
    <div className={styles.panel}>
      <Meter />
      <Hint release={release} isLocked={isLocked} />
      <div className={styles.targets}>
        <button {...target('cancel')}>
          <CloseIcon />
          {text('cancel')}
        </button>
        <button {...target('transcribe')}>
          <TextIcon />
          {localized(toText)}
        </button>
      </div>
    </div>
  )
}

function Meter() {
  const seconds = useWatch(voiceRecordProvider, ({ duration }) => duration)
  const level = useWatch(voiceRecordProvider, ({ amplitude }) => amplitude)
  const [minutes, rest] = [Math.floor(seconds / 60), seconds % 60].map((part) =>
    String(part).padStart(2, '0'),
  )
  return (
    <div className={styles.meter}>
      <MicrophoneIcon className={styles.microphone} />
      <span className={styles.time} role="timer">{`${minutes}:${rest}`}</span>
      <span className={styles.track}>
        <span className={styles.level} style={{ transform: `scaleX(${level})` }} />
      </span>
    </div>
  )
}

function Hint({ release, isLocked }: Pick<Props, 'release' | 'isLocked'>) {
  const isRecording = useWatch(voiceRecordProvider, ({ state }) => state === 'recording')
  const isFull = useWatch(voiceRecordProvider, ({ duration }) => duration > 0) && !isRecording
  const words = isLocked ? (isFull ? full : recording) : hints[release]
  return (
    <p className={styles.hint} role="status">
      {localized(isRecording || isFull ? words : opening)}
    </p>
  )
}

const toText = { zhCN: '转文字', zhTW: '轉文字', en: 'To text' }
const opening = {
  zhCN: '正在打开麦克风…',
  zhTW: '正在開啟麥克風…',
  en: 'Opening microphone…',
}
const recording = { zhCN: '正在录音…', zhTW: '正在錄音…', en: 'Recording…' }
const full = { zhCN: '已录满 5 分钟', zhTW: '已錄滿 5 分鐘', en: 'Stopped after five minutes' }
const hints = {
  send: { zhCN: '松手发送', zhTW: '鬆手傳送', en: 'Release to send' },
  cancel: { zhCN: '松手取消', zhTW: '鬆手取消', en: 'Release to cancel' },
  transcribe: { zhCN: '松手转文字', zhTW: '鬆手轉文字', en: 'Release to transcribe' },
  outside: {
    zhCN: '滑到目标，或滑回下方发送',
    zhTW: '滑到目標，或滑回下方傳送',
    en: 'Slide to a target or back down to send',
  },
}
