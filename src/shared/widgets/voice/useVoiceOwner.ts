import { useEffect, useId } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { isCallUnderWay } from '@/domain/calls/CallServiceState'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { voicePlaybackProvider } from '@/domain/voice/voicePlaybackProvider'

/** Names a view in the player of voice notes: what it plays ends with the view, and when a call begins. */
export function useVoiceOwner(): string {
  const ownerId = `voice-${useId()}`
  const player = useNotifier(voicePlaybackProvider)
  const isInCall = useWatch(callServiceProvider, ({ state }) => isCallUnderWay(state))
  useEffect(() => {
    if (isInCall) void player.stopOwner(ownerId)
    return () => void player.stopOwner(ownerId)
  }, [player, ownerId, isInCall])
  return ownerId
}
