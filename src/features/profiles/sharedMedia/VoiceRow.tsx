import { useNotifier } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { lengthText } from '@/core/utils/lengthText'
import type { ChatMediaItem } from '@/domain/chatService/models/ChatMediaItem'
import { voicePlaybackProvider } from '@/domain/voice/voicePlaybackProvider'
import { Spinner } from '@/shared/widgets/Spinner'
import { Spoken } from '@/shared/widgets/Spoken'
import { AudioRouteButton } from '@/shared/widgets/voice/AudioRouteButton'
import { useVoicePlayback } from '@/shared/widgets/voice/useVoicePlayback'
import WaveIcon from '~icons/ic/round-graphic-eq'
import MicIcon from '~icons/ic/round-mic'
import PlayIcon from '~icons/ic/round-play-circle'
import StopIcon from '~icons/ic/round-stop-circle'
import { SharedRow } from './SharedRow'
import { sharedBy } from './sharedBy'
import styles from './VoiceRow.module.css'

interface Props {
  item: ChatMediaItem
  /** Of the whole list: it goes on playing when its row is scrolled away. */
  ownerId: string
}

/** A voice note; a tap plays it, the next one stops it. */
export function VoiceRow({ item, ownerId }: Props) {
  const { id: messageId, voiceUrl, duration = 0 } = item
  const player = useNotifier(voicePlaybackProvider)
  const voice = { ownerId, messageId, url: voiceUrl ?? '', duration }
  const { isActive, isPlaying, isLoading, toggle } = useVoicePlayback(voice)
  const tap = () => void (isActive ? player.stopOwner(ownerId) : toggle())
  return (
    <SharedRow
      leading={
        <span className={isPlaying ? styles.playing : styles.idle}>
          {isPlaying ? <WaveIcon /> : <MicIcon />}
        </span>
      }
      title={`${localized(voiceMessage)} ${lengthText(Math.floor(duration / 1000))}`}
      subtitle={sharedBy(item)}
      onTap={voiceUrl ? tap : undefined}
      sign={<Sign isPlaying={isPlaying} isLoading={isLoading} />}
      trailing={<AudioRouteButton ownerId={ownerId} messageId={messageId} />}
    />
  )
}

function Sign({ isPlaying, isLoading }: { isPlaying: boolean; isLoading: boolean }) {
  if (isLoading) return <Spinner size={30} />
  return (
    <>
      {isPlaying ? <StopIcon className={styles.sign} /> : <PlayIcon className={styles.sign} />}
      <Spoken>{localized(isPlaying ? stop : play)}</Spoken>
    </>
  )
}

const voiceMessage = { zhCN: '语音消息', zhTW: '語音訊息', en: 'Voice Message' }
const play = { zhCN: '播放', zhTW: '播放', en: 'Play' }
const stop = { zhCN: '停止', zhTW: '停止', en: 'Stop' }
