import type { AsyncValue } from '@/core/container/AsyncNotifier'
import type { Ref } from '@/core/container/Ref'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import type { Chat } from '@/domain/chatService/models/Chat'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { chatDetailProvider } from './chatDetailProvider'

/** Undefined until it is known. */
const isMember = ({ value }: AsyncValue<Chat | undefined>) =>
  value && value.myRole >= ChatRole.member

/**
 * Calls back when the user has become a member of the conversation or is none any more: what the server
 * tells members alone has to be asked for anew.
 */
export function followMembership(
  ref: Ref,
  chatId: string,
  changed: (isMember: boolean) => void,
): void {
  ref.listen(chatDetailProvider(chatId), isMember, (now, before) => {
    if (before !== undefined) changed(now === true)
  })
  // Who was out for a moment without a connection seems to have been a member all the time, but was refused.
  const takenIn = ref.notifier(webSocketServiceProvider).on('new_chat', (event) => {
    if (event.object('message')?.anyText('id') !== chatId) return
    ref.read(apiClientProvider).noticeChange()
    changed(true)
  })
  ref.onDispose(takenIn)
}
