import { ApiConfig } from '../../../../core/services/api/ApiConfig'
import { chatTypeFromCode } from '../../../../core/services/chat/models/ChatType'
import type { Fields } from '../../../../core/utils/json'
import { ChatItem } from '../../models/ChatItem'
import { unknownName } from '../../models/fromUserChat'
import type { ChatList } from './ChatList'

/** Somebody has taken the user into a conversation. */
export function receiveNewChat(list: ChatList, event: Fields): void {
  const chat = event.object('message')
  const id = chat?.anyText('id')
  if (!chat || !id || list.findChatById(id)) return
  const avatar = chat.text('avatar')
  list.addChat(
    new ChatItem({
      id,
      name: chat.text('name') ?? unknownName(),
      avatar: avatar && ApiConfig.getMediaUrl(avatar),
      type: chatTypeFromCode(chat.integer('type')),
    }),
  )
}
