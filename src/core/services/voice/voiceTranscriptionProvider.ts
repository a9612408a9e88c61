import { provider } from '../../container/provider'
import { apiClientProvider } from '../api/apiClientProvider'
import { VoiceTranscription } from './VoiceTranscription'

export const voiceTranscriptionProvider = provider(
  (ref) => new VoiceTranscription(ref.watch(apiClientProvider)),
)
