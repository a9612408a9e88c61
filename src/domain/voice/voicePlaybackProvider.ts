import { notifierProvider } from '@/core/container/provider'
import { mediaSessionProvider } from '@/domain/media/mediaSessionProvider'
import { VoiceMessagePlaybackController } from './VoiceMessagePlaybackController'

/** Falls silent when the session ends, as others must not hear on. */
export const voicePlaybackProvider = notifierProvider((ref) => {
  ref.watch(mediaSessionProvider)
  return new VoiceMessagePlaybackController()
})
