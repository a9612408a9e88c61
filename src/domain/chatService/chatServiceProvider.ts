import { provider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { e2eeServiceProvider } from '@/domain/e2ee/e2eeServiceProvider'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { LocalStoreService } from '@/domain/storage/LocalStoreService'
import { createChatService } from './ChatService'

export const chatServiceProvider = provider((ref) =>
  createChatService(
    ref.watch(apiClientProvider),
    ref.watch(e2eeServiceProvider),
    ref.watch(systemSettingsServiceProvider),
    (msgId) =>
      LocalStoreService.instance.use(
        ref.read(accountProvider),
        '[Message] Not remembered',
        ({ messageModels }) => messageModels.get(msgId),
      ),
  ),
)
