import { provider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { VoiceTranscription } from './VoiceTranscription'

export const voiceTranscriptionProvider = provider(
  (ref) => new VoiceTranscription(ref.watch(apiClientProvider)),
)
