import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { useClose } from '@/shared/router/page'
import { showSheet } from '@/shared/widgets/showDialog'
import { useConversation } from '../ConversationScope'
import { conversationProvider } from '../conversationProvider'
import { displayServerMessage } from '../displayServerMessage'
import { timelineProvider } from '../timeline/timelineProvider'
import { PinnedMessageList } from './PinnedMessageList'
import { PinnedMessageStrip } from './PinnedMessageStrip'
import { pinnedMessagesProvider } from './pinnedMessagesProvider'

interface Choice {
  readonly id: string
  readonly unpin: boolean
}

const placeholder = { zhCN: '[置顶消息]', zhTW: '[置頂訊息]', en: '[Pinned message]' }
const unpinFailed = { zhCN: '取消置顶失败', zhTW: '取消置頂失敗', en: 'Failed to unpin message' }

/** The pinned messages below the header, as long as there are any. */
export function PinnedMessages() {
  useLanguage()
  const { chatId } = useConversation()
  const [first, ...others] = useWatch(pinnedMessagesProvider(chatId))
  const pins = useNotifier(pinnedMessagesProvider(chatId))
  const timeline = useNotifier(timelineProvider(chatId))
  const conversation = useNotifier(conversationProvider(chatId))
  if (!first) return null

  const choose = async () => {
    const guard = conversation.captureChat()
    const choice = await showSheet<Choice>(<PinnedSheet chatId={chatId} />)
    if (!choice || guard.stale) return
    if (!choice.unpin) return timeline.scrollToMessage(choice.id)
    const { code, message } = await pins.unpin(choice.id)
    if (code !== 0 && !guard.stale) AppSnackBar.show(displayServerMessage(message, unpinFailed))
  }
  return (
    <PinnedMessageStrip
      entry={first}
      count={others.length + 1}
      placeholder={localized(placeholder)}
      onTap={() => void choose()}
    />
  )
}

function PinnedSheet({ chatId }: { chatId: string }) {
  const close = useClose<Choice>()
  return (
    <PinnedMessageList
      entries={useWatch(pinnedMessagesProvider(chatId))}
      title={localized({ zhCN: '置顶消息', zhTW: '置頂訊息', en: 'Pinned messages' })}
      placeholder={localized(placeholder)}
      unpinTooltip={localized({ zhCN: '取消置顶', zhTW: '取消置頂', en: 'Unpin message' })}
      onSelect={(id, unpin) => close({ id, unpin })}
    />
  )
}
