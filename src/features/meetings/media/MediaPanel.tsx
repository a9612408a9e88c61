import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { isActive, isHost, isJoined } from '@/domain/meetings/OpenMeetingState'
import SoundIcon from '~icons/ic/round-graphic-eq'
import LinkIcon from '~icons/ic/round-link'
import LinkOffIcon from '~icons/ic/round-link-off'
import SyncIcon from '~icons/ic/round-sync'
import { useMeetingState } from '../meetingScope'
import { Pill } from '../Pill'
import { pageTexts } from '../pageTexts'
import panel from '../panel.module.css'
import styles from './MediaPanel.module.css'
import { OwnControls } from './OwnControls'
import { VideoGrid } from './VideoGrid'

const lineIcons = { connected: <LinkIcon />, connecting: <SyncIcon />, off: <LinkOffIcon /> }

/** Sound and pictures: how they stand, who is seen, and the user's own switches. */
export function MediaPanel() {
  useLanguage()
  const isRunning = useMeetingState(isActive)
  const isInside = useMeetingState(isJoined)
  const isVideo = useMeetingState(({ detail }) => detail?.meetingType === 'video')
  const line = useMeetingState(({ media }) => media.line)
  const notice = useMeetingState(({ media }) => media.notice)
  if (!isRunning) return null

  const hint = isInside ? hints[line] : hints.outside
  return (
    <section className={panel.panel}>
      <header className={panel.heading}>
        <SoundIcon className={styles.icon} />
        <h2>{localized(isVideo ? texts.video : texts.audio)}</h2>
        <Pill icon={lineIcons[line]} look={line === 'connected' ? 'good' : undefined}>
          {localized(pageTexts[line])}
        </Pill>
      </header>
      <div className={styles.news} role="status">
        {hint && <p className={styles.hint}>{localized(hint)}</p>}
        {notice && <p className={styles.notice}>{notice}</p>}
        <Restriction />
      </div>
      {isInside && isVideo && <VideoGrid />}
      {isInside && <OwnControls isVideo={isVideo} />}
    </section>
  )
}

/** What the host has taken from the user. */
function Restriction() {
  const { mutedAudio, mutedVideo } = useMeetingState(({ media }) => media.orders)
  const isVideo = useMeetingState(({ detail }) => detail?.meetingType === 'video')
  const hosts = useMeetingState(isHost)
  const isUnseen = isVideo && mutedVideo
  if (hosts || !(mutedAudio || isUnseen)) return null
  const restriction = mutedAudio ? (isUnseen ? texts.both : texts.muted) : texts.unseen
  return <p className={styles.restriction}>{localized(restriction)}</p>
}

const hints: Readonly<Record<'outside' | 'connected' | 'connecting' | 'off', Texts | undefined>> = {
  outside: {
    zhCN: '你尚未加入会议，加入后将自动连接音视频。',
    zhTW: '你尚未加入會議，加入後將自動連線音訊與視訊。',
    en: 'You have not joined the meeting yet. Audio and video will connect automatically after joining.',
  },
  connecting: {
    zhCN: '正在连接音视频...',
    zhTW: '正在連線音訊與視訊...',
    en: 'Connecting audio and video...',
  },
  off: {
    zhCN: '音视频未连接，将自动重试。',
    zhTW: '音訊與視訊未連線，將自動重試。',
    en: 'Audio and video are not connected. The app will retry automatically.',
  },
  connected: undefined,
}

const texts = {
  video: { zhCN: '群视频', zhTW: '群視訊', en: 'Group Video' },
  audio: { zhCN: '群音频', zhTW: '群語音', en: 'Group Audio' },
  muted: {
    zhCN: '主持人已将你音频静音',
    zhTW: '主持人已將你的音訊靜音',
    en: 'The host muted your audio',
  },
  both: {
    zhCN: '主持人已限制你的音视频',
    zhTW: '主持人已限制你的音訊與視訊',
    en: 'The host restricted your audio and video',
  },
  unseen: {
    zhCN: '主持人已关闭你的视频',
    zhTW: '主持人已關閉你的視訊',
    en: 'The host turned off your video',
  },
}
