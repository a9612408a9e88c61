import type { Chat } from '@/domain/chatService/models/Chat'
import { ChatRole } from '@/domain/chatService/models/ChatRole'

/** Whether this group lets me see who its members are. It may keep that to its admins, or from everybody. */
export function canOpenMemberProfiles(group: Chat | undefined): boolean {
  if (group?.type !== 'group' || group.memberConnectionsDisabled) return false
  return group.myRole >= (group.memberProtection ? ChatRole.admin : ChatRole.member)
}
