import type { Container } from '@/core/container/Container'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { appRouterProvider } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { type OpenedProfile, personProvider } from '../personProvider'
import { visitProvider } from '../visitProvider'

/** Opens the conversation with this contact; there is one from now on. */
export function openPrivateChat(container: Container, opened: OpenedProfile): Promise<void> {
  const visit = container.notifier(visitProvider(opened.userId))
  const { id: peerId, name, avatar } = container.read(personProvider(opened))
  const { sourceGroupId } = opened
  return visit.run(async () => {
    const chats = container.notifier(chatListProvider)
    const wish = { peerId, name, avatar, sourceGroupId }
    const chat = await chats.createPrivateChatFromServer(wish)
    if (!visit.mounted) return
    const isStillContact = container.read(personProvider(opened)).contact !== undefined
    if (!chat || !isStillContact) return AppSnackBar.show(localized(notOpened))
    const query = { name, avatar, type: 'private' }
    const location = locationFor('chatDetail', { chatId: chat.id }, query)
    void container.notifier(appRouterProvider).push(location)
  })
}

const notOpened = {
  zhCN: '无法打开聊天，请重试',
  zhTW: '無法打開聊天，請重試',
  en: 'Unable to open chat. Please retry.',
}
