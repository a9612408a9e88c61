import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { isCallUnderWay } from '@/domain/calls/CallServiceState'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { voicePlaybackProvider } from '@/domain/voice/voicePlaybackProvider'
import { IconButton } from '@/shared/widgets/IconButton'
import EarIcon from '~icons/ic/round-hearing'
import SpeakerIcon from '~icons/ic/round-volume-up'
import styles from './AudioRouteButton.module.css'
import { showVoiceSnackBar } from './showVoiceSnackBar'

interface Props {
  ownerId: string
  messageId: string
}

/** Lets voices out of the loudspeaker or the earpiece, where there is a choice. */
export function AudioRouteButton({ ownerId, messageId }: Props) {
  useLanguage()
  const container = useContainer()
  const player = useNotifier(voicePlaybackProvider)
  const isActive = useWatch(voicePlaybackProvider, () => player.isActive(ownerId, messageId))
  const route = useWatch(voicePlaybackProvider, (playback) => playback.route)

  const toggle = async () => {
    GlobalHaptics.selection()
    if (isCallUnderWay(container.read(callServiceProvider).state)) return showVoiceSnackBar(inCall)
    if (!isActive && player.state.activeMessageId) return showVoiceSnackBar(otherPlays)
    try {
      const chosen = isActive
        ? await player.toggleRoute(ownerId, messageId)
        : await player.togglePreferredRouteWhileIdle()
      showVoiceSnackBar(chosen === 'speaker' ? onSpeaker : onEarpiece)
    } catch (error) {
      console.debug('[VoiceBubble] Route switch error:', error)
      showVoiceSnackBar(failed, 'error')
    }
  }
  if (!player.canChooseRoute) return null
  const label = localized(route === 'speaker' ? toEarpiece : toSpeaker)
  return (
    <IconButton
      className={isActive ? styles.active : styles.button}
      icon={route === 'speaker' ? <SpeakerIcon /> : <EarIcon />}
      label={label}
      title={label}
      onClick={() => void toggle()}
    />
  )
}

const toEarpiece = { zhCN: '切换到听筒', zhTW: '切換到聽筒', en: 'Switch to earpiece' }
const toSpeaker = { zhCN: '切换到扬声器', zhTW: '切換到揚聲器', en: 'Switch to speaker' }
const onSpeaker = { zhCN: '已切换到扬声器', zhTW: '已切換到揚聲器', en: 'Switched to speaker.' }
const onEarpiece = { zhCN: '已切换到听筒', zhTW: '已切換到聽筒', en: 'Switched to earpiece.' }
const inCall = {
  zhCN: '通话中无法切换语音输出',
  zhTW: '通話中無法切換語音輸出',
  en: 'Voice output cannot be changed during a call.',
}
const otherPlays = {
  zhCN: '请在正在播放的语音上切换',
  zhTW: '請在正在播放的語音上切換',
  en: 'Use the route button on the playing message.',
}
const failed = {
  zhCN: '切换失败，请重试',
  zhTW: '切換失敗，請重試',
  en: 'Could not change audio output.',
}
