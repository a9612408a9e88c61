import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { lengthText } from '@/core/utils/lengthText'
import { Spinner } from '@/shared/widgets/Spinner'
import { AudioRouteButton } from '@/shared/widgets/voice/AudioRouteButton'
import { useVoiceOwner } from '@/shared/widgets/voice/useVoiceOwner'
import { useVoicePlayback } from '@/shared/widgets/voice/useVoicePlayback'
import PauseIcon from '~icons/ic/round-pause'
import PlayIcon from '~icons/ic/round-play-arrow'
import { useMessageActions } from './BubbleScope'
import type { BubbleProps } from './MessageBubble'
import { DeliveryStatus } from './parts/DeliveryStatus'
import { SentAt } from './parts/MessageFacts'
import styles from './VoiceBubble.module.css'
import { canTranscribeVoice } from './voice/canTranscribeVoice'
import { VoiceText, VoiceTextButton } from './voice/VoiceText'
import { Waveform } from './voice/Waveform'

/** A voice message with its player; what is said in it opens below. */
export function VoiceBubble({ row: { message } }: BubbleProps) {
  useLanguage()
  const ownerId = useVoiceOwner()
  const { isPlaying, isLoading, position, duration, toggle } = useVoicePlayback({
    ownerId,
    messageId: message.id,
    url: message.mediaUrl ?? '',
    duration: message.duration ?? 0,
  })
  const isPicked = useMessageActions() === undefined
  return (
    <div className={styles.bubble} inert={isPicked}>
      <div className={styles.player}>
        <button
          type="button"
          className={styles.play}
          aria-label={localized(isPlaying ? pause : play)}
          onClick={() => void toggle()}
        >
          <PlaySymbol isLoading={isLoading} isPlaying={isPlaying} />
        </button>
        <div className={styles.sound}>
          <Waveform progress={duration && position / duration} isPlaying={isPlaying} />
          <div className={styles.facts}>
            <span className={styles.time}>
              {lengthText(Math.floor((isPlaying ? position : duration) / 1000))}
            </span>
            <SentAt time={message.createdAt} />
            <DeliveryStatus message={message} />
          </div>
        </div>
        {canTranscribeVoice(message) && <VoiceTextButton message={message} />}
        <AudioRouteButton ownerId={ownerId} messageId={message.id} />
      </div>
      {canTranscribeVoice(message) && <VoiceText message={message} />}
    </div>
  )
}

function PlaySymbol({ isLoading, isPlaying }: { isLoading: boolean; isPlaying: boolean }) {
  if (isLoading) return <Spinner size={16} />
  return isPlaying ? <PauseIcon /> : <PlayIcon />
}

const play = { zhCN: '播放语音消息', zhTW: '播放語音訊息', en: 'Play voice message' }
const pause = { zhCN: '暂停语音消息', zhTW: '暫停語音訊息', en: 'Pause voice message' }
