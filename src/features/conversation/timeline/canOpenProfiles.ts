import type { Chat } from '@/domain/chatService/models/Chat'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import type { ChatType } from '@/domain/chatService/models/ChatType'

/** Whether a tap on somebody's picture leads to their profile. Groups may protect their members. */
export function canOpenProfiles(chatType: ChatType, detail: Chat | undefined): boolean {
  if (detail?.isSelf) return false
  if (chatType !== 'group') return true
  if (detail?.type !== 'group' || detail.memberConnectionsDisabled) return false
  return detail.myRole >= (detail.memberProtection ? ChatRole.admin : ChatRole.member)
}
