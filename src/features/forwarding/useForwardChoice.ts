import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { fill, localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { Guards } from '@/core/utils/Guard'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import { forwardChatsProvider } from '@/domain/chats/forwardChatsProvider'
import { useTopCheck } from '@/shared/router/page'
import { confirm } from '@/shared/widgets/DialogContent'
import { forwardChatName } from './forwardChatName'
import { whyClosed, whyRefused } from './forwardRules'
import type { ForwardQuestion } from './pickForwardTarget'

/**
 * What happens to the conversation that the user taps: its rules are read, and the user confirms.
 * @param close gets the conversation, or nothing when it takes no messages at all
 */
export function useForwardChoice(
  { contents, media }: Pick<ForwardQuestion, 'contents' | 'media'>,
  close: (target?: ChatItem) => void,
) {
  const container = useContainer()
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
    const message = fill(localized(questions[media ?? 'messages']), {
      count: contents.length,
      name: forwardChatName(target),
    })
    if (!(await confirm({ title: localized(title), message, agree: text('forward') }))) return
    const isThere = container.read(forwardChatsProvider).some(({ id }) => id === target.id)
    if (isThere) close(target)
    else AppSnackBar.warning(localized(gone))
  }
  return { checkedId, choose }
}

const title = { zhCN: '确认转发', zhTW: '確認轉發', en: 'Confirm forwarding' }

const gone = {
  zhCN: '目标会话已不可用',
  zhTW: '目標對話已不可用',
  en: 'The destination chat is no longer available.',
}

const questions = {
  messages: {
    zhCN: '将 {count} 条消息转发给「{name}」？',
    zhTW: '將 {count} 則訊息轉發給「{name}」？',
    en: 'Forward {count} {count:message|messages} to “{name}”?',
  },
  photo: {
    zhCN: '将这张图片转发给「{name}」？',
    zhTW: '將這張圖片轉發給「{name}」？',
    en: 'Forward this image to “{name}”?',
  },
  video: {
    zhCN: '将这段视频转发给「{name}」？',
    zhTW: '將這段影片轉發給「{name}」？',
    en: 'Forward this video to “{name}”?',
  },
}
