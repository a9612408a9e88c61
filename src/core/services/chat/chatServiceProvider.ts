import { provider } from '../../container/provider'
import { apiClientProvider } from '../api/apiClientProvider'
import { systemSettingsServiceProvider } from '../api/systemSettingsServiceProvider'
import { e2eeServiceProvider } from '../e2ee/e2eeServiceProvider'
import { createChatService } from './ChatService'

export const chatServiceProvider = provider((ref) =>
  createChatService(
    ref.watch(apiClientProvider),
    ref.watch(e2eeServiceProvider),
    ref.watch(systemSettingsServiceProvider),
  ),
)
