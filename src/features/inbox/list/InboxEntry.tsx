import { memo } from 'react'
import { useWatch } from '@/core/container/react'
import { bulletinProvider } from '@/domain/bulletins/bulletinProvider'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { fileAssistantProvider } from '@/domain/fileTransfer/fileAssistantProvider'
import {
  officialChatsProvider,
  officialUsersProvider,
} from '@/domain/serverSettings/systemSettingsProvider'
import { chatEditModeProvider } from '@/shared/navigation/chatEditModeProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { SelectableChatItem } from '../editing/SelectableChatItem'
import { ChatListItem } from '../row/ChatListItem'
import { FileAssistantTile } from './FileAssistantTile'
import { InboxBulletinTile } from './InboxBulletinTile'
import type { InboxRow } from './InboxRow'
import { useInboxActions } from './useInboxActions'

/** One entry of the inbox, with what it shows besides the conversation itself. */
export function InboxEntry({ row }: { row: InboxRow }) {
  if (row === 'fileAssistant') return <FileAssistant />
  if (row === 'bulletin') return <Bulletins />
  return <Chat chat={row.chat} />
}

function FileAssistant() {
  const router = useRouter()
  const state = useWatch(fileAssistantProvider)
  const open = () => void router.push(locationFor('fileAssistant'))
  return <FileAssistantTile state={state} onTap={open} />
}

function Bulletins() {
  return <InboxBulletinTile inbox={useWatch(bulletinProvider)} />
}

/** Drawn again only when its own conversation changes, however often the list does. */
const Chat = memo(function Chat({ chat }: { chat: ChatItem }) {
  const { openChat, act, preview } = useInboxActions()
  const isEditing = useWatch(chatEditModeProvider)
  const typingText = useWatch(chatListProvider, (list) => list.typingByChat[chat.id])
  const isOfficialUser = useWatch(officialUsersProvider, (ids) => ids.has(chat.peerUuid ?? ''))
  const isOfficialChat = useWatch(officialChatsProvider, (ids) => ids.has(chat.id))
  if (isEditing) return <SelectableChatItem chat={chat} typingText={typingText} />
  return (
    <ChatListItem
      chat={chat}
      isOfficial={chat.type === 'private' ? isOfficialUser : isOfficialChat}
      hasPendingRequest={chat.hasPendingRequest}
      typingText={typingText}
      onTap={openChat}
      onLongPress={preview}
      onSwipeAction={act}
    />
  )
})
