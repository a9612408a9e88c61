import { useEffect, useId, useState } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { haveSameValues } from '@/core/utils/haveSameValues'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { isCallUnderWay } from '@/domain/calls/CallServiceState'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { voicePlaybackProvider } from '@/domain/voice/voicePlaybackProvider'
import { showVoiceSnackBar } from './showVoiceSnackBar'

/** One voice message in the player that all of them share. */
export function useVoicePlayback(message: MessageItem) {
  const { id, mediaUrl = '' } = message
  const ownerId = `voice-bubble-${useId()}`
  const player = useNotifier(voicePlaybackProvider)
  const [isLoading, setLoading] = useState(false)
  const heard = useWatch(
    voicePlaybackProvider,
    (playback) => {
      const isActive = playback.activeOwnerId === ownerId && playback.activeMessageId === id
      const { isPlaying, position, duration } = isActive ? playback : silence
      return { isPlaying, position, duration: duration || (message.duration ?? 0) }
    },
    haveSameValues,
  )
  const isInCall = useWatch(callServiceProvider, ({ state }) => isCallUnderWay(state))
  useEffect(() => {
    if (isInCall) void player.stopOwner(ownerId)
    return () => void player.stopOwner(ownerId)
  }, [player, ownerId, isInCall])

  const toggle = async () => {
    if (isLoading) return
    GlobalHaptics.selection()
    if (isInCall) {
      showVoiceSnackBar(notInCall)
      return
    }
    setLoading(true)
    try {
      await player.toggle({ ownerId, messageId: id, url: mediaUrl, duration: heard.duration })
    } catch (error) {
      console.debug('[VoiceBubble] Play error:', error)
      showVoiceSnackBar(failed, 'error')
    }
    setLoading(false)
  }
  return { ...heard, ownerId, isLoading: isLoading && !heard.isPlaying, toggle }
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
