import { notifierProvider } from '@/core/container/provider'
import { VoiceRecordService } from './VoiceRecordService'

export const voiceRecordProvider = notifierProvider(() => new VoiceRecordService())
