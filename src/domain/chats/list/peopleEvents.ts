import type { Fields } from '@/core/utils/json'
import { ApiConfig } from '@/domain/api/ApiConfig'
import type { ChatList } from './ChatList'
import { silentRefresh } from './loading'

/** Somebody looks different now: so do the private conversations with that person. */
export function receiveProfile(list: ChatList, event: Fields): void {
  const userId = event.anyText('user_id')
  if (!userId) return
  const avatar = event.text('avatar')
  const look = {
    avatar: avatar && ApiConfig.getMediaUrl(avatar),
    nicknameColor: event.anyText('nickname_color'),
    emojiAvatar: event.anyText('emoji_avatar'),
    premiumType: event.anyText('premium_type'),
  }
  list.changeRows((row) => (row.isWith(userId) ? row.copyWith(look) : row))

  const name = event.anyText('nickname') ?? event.anyText('name')
  if (name && name !== list.profileNames.get(userId)) receiveName(list, userId, name)

  const { activeChatId } = list
  const isOpen =
    event.anyText('chat_id') === activeChatId ||
    list.findChatById(activeChatId ?? '')?.isWith(userId)
  if (activeChatId && isOpen) list.parts.renew.detail(activeChatId)
}

/** The user may call that person by another name, which the server's list respects. */
function receiveName(list: ChatList, userId: string, name: string): void {
  list.profileNames.set(userId, name)
  const isRenamed = list.state.allChats.some((row) => row.isWith(userId) && row.name !== name)
  if (isRenamed) void silentRefresh(list, { bypassDebounce: true })
}

/** Somebody came online or left. */
export function receiveStatus(list: ChatList, event: Fields): void {
  const userId = event.anyText('user_id')
  if (!userId) return
  const { regularChats, pinnedChats } = list.state
  const row = [...regularChats, ...pinnedChats].find((shown) => shown.isWith(userId))
  if (row) list.parts.renew.detail(row.id)
}
