import { useContainer, useNotifier } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { publicDisplayName } from '@/core/utils/publicIdentity'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { type CallType, callServiceProvider } from '@/features/notBuiltYet/calls'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { useConversation } from '../ConversationScope'
import { conversationProvider } from '../conversationProvider'
import { knownChatProvider } from '../knownChatProvider'
import { useResolvePrivatePeer } from './useResolvePrivatePeer'

/** Calls the other person of this private conversation. */
export function useStartCall(): (type: CallType) => Promise<void> {
  const { chatId, ...page } = useConversation()
  const container = useContainer()
  const router = useRouter()
  const conversation = useNotifier(conversationProvider(chatId))
  const resolvePeer = useResolvePrivatePeer()
  const known = () => container.read(knownChatProvider(chatId))

  return async (type) => {
    if (known().isSelf) return
    const guard = conversation.captureChat()
    const uuid = await resolvePeer()
    const { detail, isSelf } = known()
    if (!uuid || isSelf || guard.stale) return

    const name = publicDisplayName(detail?.name ?? page.name, localized(user))
    const avatar = detail?.avatar ?? page.avatar
    GlobalHaptics.medium()
    const calls = container.notifier(callServiceProvider)
    const isCalling = await calls.startCall({ uuid, name, avatar }, type)
    if (guard.stale) return
    if (isCalling) void router.push(locationFor('call'))
    else AppSnackBar.show(calls.state.errorMessage ?? localized(failed))
  }
}

const user = { zhCN: '用户', zhTW: '使用者', en: 'User' }
const failed = { zhCN: '发起通话失败', zhTW: '發起通話失敗', en: 'Failed to start the call' }
