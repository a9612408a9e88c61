import { provider } from '../../container/provider'
import { isObject } from '../../utils/json'
import { apiClientProvider } from '../api/apiClientProvider'
import { MessageCryptoMode } from '../api/MessageCryptoMode'
import { e2eeServiceProvider } from '../e2ee/e2eeServiceProvider'
import { createChatService } from './ChatService'

export const chatServiceProvider = provider((ref) => {
  const api = ref.watch(apiClientProvider)
  return createChatService(api, ref.watch(e2eeServiceProvider), async () => {
    const { data } = await api.get('/app/settings', { read: modeOf })
    return data ?? 'plain'
  })
})

const modeOf = (data: unknown) =>
  MessageCryptoMode.fromRaw(isObject(data) ? data.message_crypto_mode : undefined)
