import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { fill, localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { Guards } from '@/core/utils/Guard'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { useClose, useTopCheck } from '@/shared/router/page'
import { confirm } from '@/shared/widgets/DialogContent'
import { forwardChatName } from './forwardChatName'
import { type ForwardedContent, whyClosed, whyRefused } from './forwardRules'

/** What happens to the conversation that the user taps: its rules are read, and the user confirms. */
export function useForwardChoice(contents: readonly ForwardedContent[]) {
  const container = useContainer()
  const close = useClose<ChatItem>()
  const isOnTop = useTopCheck()
  const [choices] = useState(() => new Guards(isOnTop))
  const [checkedId, setCheckedId] = useState<string>()

  /** Unknown rules are left to the server. */
  const rulesOf = async ({ id, type }: ChatItem) => {
    if (type === 'private') return undefined
    setCheckedId(id)
    return container.notifier(chatDetailProvider(id)).future.catch(() => undefined)
  }

  const choose = async (target: ChatItem) => {
    const guard = choices.newest()
    const chat = await rulesOf(target)
    setCheckedId((id) => (id === target.id ? undefined : id))
    if (guard.stale) return
    const refusal = chat && whyRefused(chat, contents)
    if (refusal) return AppSnackBar.warning(refusal)
    const closed = chat && whyClosed(chat)
    if (closed) {
      close()
      return AppSnackBar.warning(closed)
    }
    if (await confirm(question(target, contents.length))) close(target)
  }
  return { checkedId, choose }
}

const question = (target: ChatItem, count: number) => ({
  title: localized({ zhCN: '确认转发', zhTW: '確認轉發', en: 'Confirm forwarding' }),
  message: fill(localized(ask), { count, name: forwardChatName(target) }),
  agree: text('forward'),
})

const ask = {
  zhCN: '将 {count} 条消息转发给「{name}」？',
  zhTW: '將 {count} 則訊息轉發給「{name}」？',
  en: 'Forward {count} {count:message|messages} to “{name}”?',
}
