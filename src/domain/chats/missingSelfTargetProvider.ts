import { asyncProvider } from '@/core/container/provider'
import { delay } from '@/core/utils/delay'
import { Fields } from '@/core/utils/json'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { chatTypeCodes } from '@/domain/kinds/ChatType'
import { selfChatName } from '@/domain/kinds/selfChatName'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { ChatItem } from './ChatItem'

/** A sheet that offers destinations waits no longer than this. */
const PATIENCE_MS = 4_000

/**
 * The user's conversation with themselves, for when the list lacks it. The answer is kept; after a
 * failure the next one who wants to know asks again.
 */
export const missingSelfTargetProvider = asyncProvider(
  async (ref, signal) => {
    const account = ref.watch(accountProvider)
    if (!account) return undefined
    const forget = ref.keepAlive()
    const request = ref
      .read(apiClientProvider)
      .get('/chat/self/target', { signal, read: Fields.of })
    const reply = await Promise.race([request, delay(PATIENCE_MS)])
    if (reply?.code === 0) return reply.data && selfTarget(reply.data, account)
    forget()
    throw new Error('No answer about the conversation with oneself')
  },
  { releaseAfter: 0 },
)

function selfTarget(reply: Fields, account: string): ChatItem | undefined {
  const id = reply.anyText('chat_id')
  const isMine =
    reply.source.target_uuid === account &&
    reply.isTrue('is_self') &&
    reply.source.type === chatTypeCodes.private
  if (!id || !isMine) return undefined
  return new ChatItem({
    id,
    name: selfChatName(reply.anyText('name')),
    avatar: reply.anyText('avatar'),
    type: 'private',
    isSelf: true,
    peerUuid: account,
  })
}
