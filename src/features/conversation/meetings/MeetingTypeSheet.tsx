import type { FunctionComponent } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import type { MeetingType } from '@/domain/meetings/MeetingService'
import { useClose } from '@/shared/router/page'
import VoiceIcon from '~icons/ic/round-call'
import ChevronIcon from '~icons/ic/round-chevron-right'
import VideoIcon from '~icons/ic/round-videocam'
import styles from './MeetingTypeSheet.module.css'

/** Closes with the kind of meeting that the user wants. */
export function MeetingTypeSheet() {
  useLanguage()
  const close = useClose<MeetingType>()
  return (
    <section className={styles.sheet}>
      <h2 className={styles.title}>{localized(heading)}</h2>
      <p className={styles.question}>{localized(question)}</p>
      {options.map(({ type, Icon, title, subtitle }) => (
        <button key={type} type="button" className={styles.option} onClick={() => close(type)}>
          <span className={`${styles.tile} ${styles[type]}`}>
            <Icon />
          </span>
          <span className={styles.texts}>
            <span className={styles.name}>{localized(title)}</span>
            <span className={styles.subtitle}>{localized(subtitle)}</span>
          </span>
          <ChevronIcon className={styles.chevron} />
        </button>
      ))}
    </section>
  )
}

const heading = { zhCN: '发起群会议', zhTW: '發起群會議', en: 'Start Group Meeting' }
const question = { zhCN: '选择会议类型', zhTW: '選擇會議類型', en: 'Choose meeting type' }

interface Option {
  readonly type: MeetingType
  readonly Icon: FunctionComponent
  readonly title: Texts
  readonly subtitle: Texts
}

const options: readonly Option[] = [
  {
    type: 'voice',
    Icon: VoiceIcon,
    title: { zhCN: '语音会议', zhTW: '語音會議', en: 'Voice Meeting' },
    subtitle: {
      zhCN: '轻量沟通，快速加入',
      zhTW: '輕量溝通，快速加入',
      en: 'Lightweight and quick to join',
    },
  },
  {
    type: 'video',
    Icon: VideoIcon,
    title: { zhCN: '视频会议', zhTW: '視訊會議', en: 'Video Meeting' },
    subtitle: { zhCN: '支持九宫格展示', zhTW: '支援九宮格展示', en: 'Supports grid view' },
  },
]
