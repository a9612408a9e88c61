import { notifierProvider } from '@/core/container/provider'
import { CallService } from './CallService'

export const callServiceProvider = notifierProvider(() => new CallService())
