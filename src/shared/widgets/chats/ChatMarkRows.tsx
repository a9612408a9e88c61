import { useNotifier, useWatch } from '@/core/container/react'
import { localized, type Texts } from '@/core/i18n/localized'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { SwitchRow } from '@/shared/widgets/rows/SwitchRow'
import { runConversationPinAction } from './runConversationPinAction'

/** Pins and mutes a conversation, which only one of the inbox can be. */
export function ChatMarkRows({ chatId }: { chatId: string }) {
  const row = useWatch(chatListProvider, (list) => list.allChats.find(({ id }) => id === chatId))
  const chats = useNotifier(chatListProvider)
  return (
    <>
      <SwitchRow
        title={localized(texts.pin)}
        on={row?.isPinned ?? false}
        disabled={!row}
        onChange={() => void runConversationPinAction(() => chats.togglePin(chatId))}
      />
      <SwitchRow
        title={localized(texts.mute)}
        on={row?.isMuted ?? false}
        disabled={!row}
        onChange={() => void chats.toggleMute(chatId)}
      />
    </>
  )
}

const texts = {
  pin: { zhCN: '会话置顶', zhTW: '會話置頂', en: 'Pin chat' },
  mute: { zhCN: '消息免打扰', zhTW: '訊息免打擾', en: 'Mute notifications' },
} satisfies Record<string, Texts>
