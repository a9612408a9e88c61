import type { Chat } from '@/domain/chatService/models/Chat'
import { canOpenMemberProfiles } from '@/domain/chats/canOpenMemberProfiles'
import type { ChatType } from '@/domain/kinds/ChatType'

/** Whether a tap on somebody's picture leads to their profile. */
export function canOpenProfiles(chatType: ChatType, detail: Chat | undefined): boolean {
  if (detail?.isSelf) return false
  return chatType !== 'group' || canOpenMemberProfiles(detail)
}
