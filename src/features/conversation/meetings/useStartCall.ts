import { useContainer, useNotifier } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { publicDisplayName } from '@/core/utils/publicIdentity'
import type { CallType } from '@/domain/calls/CallInfo'
import { useCallSomebody } from '@/features/calls/useCallSomebody'
import { useConversation } from '../ConversationScope'
import { conversationProvider } from '../conversationProvider'
import { knownChatProvider } from '../knownChatProvider'
import { useResolvePrivatePeer } from './useResolvePrivatePeer'

/** Calls the other person of this private conversation. */
export function useStartCall(): (type: CallType) => Promise<void> {
  const { chatId, ...page } = useConversation()
  const container = useContainer()
  const conversation = useNotifier(conversationProvider(chatId))
  const resolvePeer = useResolvePrivatePeer()
  const call = useCallSomebody()
  const known = () => container.read(knownChatProvider(chatId))

  return async (type) => {
    if (known().isSelf) return
    const guard = conversation.captureChat()
    const uuid = await resolvePeer()
    const { detail, isSelf } = known()
    if (!uuid || isSelf || guard.stale) return

    const name = publicDisplayName(detail?.name ?? page.name, localized(user))
    const avatar = detail?.avatar ?? page.avatar
    await call({ uuid, name, avatar }, type, () => !guard.stale)
  }
}

const user = { zhCN: '用户', zhTW: '使用者', en: 'User' }
