import { providerFamily } from '../../../core/container/provider'
import { accountProvider } from '../../../core/services/api/authServiceProvider'
import { lifecycle } from '../../../platform/lifecycle'
import { Conversation } from './Conversation'

/** The open conversation of the signed-in user. It goes with its page. */
export const conversationProvider = providerFamily(
  (ref, chatId: string) => {
    const conversation = new Conversation(ref, chatId, ref.watch(accountProvider), lifecycle)
    ref.onDispose(() => conversation.dispose())
    return conversation
  },
  { releaseAfter: 0 },
)
