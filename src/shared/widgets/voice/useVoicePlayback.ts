import { useState } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { haveSameValues } from '@/core/utils/haveSameValues'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { isCallUnderWay } from '@/domain/calls/CallServiceState'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import type { VoiceToPlay } from '@/domain/voice/VoiceMessagePlaybackController'
import { voicePlaybackProvider } from '@/domain/voice/voicePlaybackProvider'
import { showVoiceSnackBar } from './showVoiceSnackBar'

/** One voice message in the player that all of them share; `useVoiceOwner` gives the owner. */
export function useVoicePlayback(voice: VoiceToPlay) {
  const { ownerId, messageId } = voice
  const container = useContainer()
  const player = useNotifier(voicePlaybackProvider)
  const [isLoading, setLoading] = useState(false)
  const heard = useWatch(
    voicePlaybackProvider,
    (playback) => {
      const isActive = player.isActive(ownerId, messageId)
      const { isPlaying, position, duration } = isActive ? playback : silence
      return { isActive, isPlaying, position, duration: duration || voice.duration }
    },
    haveSameValues,
  )

  const toggle = async () => {
    if (isLoading) return
    GlobalHaptics.selection()
    if (isCallUnderWay(container.read(callServiceProvider).state)) {
      showVoiceSnackBar(notInCall)
      return
    }
    setLoading(true)
    try {
      await player.toggle({ ...voice, duration: heard.duration })
    } catch (error) {
      console.debug('[VoiceBubble] Play error:', error)
      showVoiceSnackBar(failed, 'error')
    }
    setLoading(false)
  }
  return { ...heard, isLoading: isLoading && !heard.isPlaying, toggle }
}

const silence = { isPlaying: false, position: 0, duration: 0 }

const notInCall = {
  zhCN: '通话中无法播放语音消息',
  zhTW: '通話中無法播放語音訊息',
  en: 'Voice messages cannot play during a call.',
}
const failed = {
  zhCN: '播放失败，请重试',
  zhTW: '播放失敗，請重試',
  en: 'Playback failed. Please try again.',
}
