import { memo } from 'react'
import { useWatch } from '../../../../core/container/react'
import { useRouter } from '../../../../core/router/appRouterProvider'
import { locationFor } from '../../../../core/router/routeTable'
import {
  officialChatsProvider,
  officialUsersProvider,
} from '../../../../core/services/api/systemSettingsProvider'
import { bulletinProvider } from '../../../bulletins/providers/bulletinProvider'
import { fileAssistantProvider } from '../../../fileAssistant/providers/fileAssistantProvider'
import type { ChatItem } from '../../models/ChatItem'
import type { InboxRow } from '../../models/InboxRow'
import { chatEditModeProvider } from '../../providers/chatEditModeProvider'
import { chatListProvider } from '../../providers/chatListProvider'
import { SelectableChatItem } from '../edit/SelectableChatItem'
import { ChatListItem } from '../row/ChatListItem'
import { useInboxActions } from '../useInboxActions'
import { FileAssistantTile } from '../utilities/FileAssistantTile'
import { InboxBulletinTile } from '../utilities/InboxBulletinTile'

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
