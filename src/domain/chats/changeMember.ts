import type { Container } from '@/core/container/Container'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { lookIfUnclear } from '@/domain/api/lookIfUnclear'
import type { ChatService } from '@/domain/chatService/ChatService'
import { chatServiceProvider } from '@/domain/chatService/chatServiceProvider'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { chatDetailProvider } from './chatDetailProvider'
import { chatMembersProvider } from './chatMembersProvider'

/** What those who run a group do with a member. */
export interface MemberChange {
  ask(chats: ChatService, chatId: string, userId: string): Promise<ApiResponse>
  /** @param member as the server has them now; undefined when they are none any more */
  isDone(member: ChatMember | undefined): boolean
}

export const memberChanges = {
  /** @param minutes 0 mutes without end */
  mute: (minutes: number): MemberChange => ({
    ask: (chats, chatId, userId) => chats.muteMember(chatId, userId, minutes),
    isDone: (member) => member?.isMuted === true,
  }),
  unmute: (): MemberChange => ({
    ask: (chats, chatId, userId) => chats.unmuteMember(chatId, userId),
    isDone: (member) => member?.isMuted === false,
  }),
  remove: (): MemberChange => ({
    ask: (chats, chatId, userId) => chats.removeMember(chatId, userId),
    isDone: (member) => member === undefined,
  }),
  setAdmin: (isAdmin: boolean): MemberChange => ({
    ask: (chats, chatId, userId) => chats.setAdmin(chatId, userId, isAdmin),
    isDone: (member) => member?.role === (isAdmin ? ChatRole.admin : ChatRole.member),
  }),
  transferOwnership: (): MemberChange => ({
    ask: (chats, chatId, userId) => chats.transferOwner(chatId, userId),
    isDone: (member) => member?.role === ChatRole.owner,
  }),
}

/** Changes one member, and has everybody who shows the group ask for it anew. */
export async function changeMember(
  container: Container,
  { chatId, userId }: { readonly chatId: string; readonly userId: string },
  { ask, isDone }: MemberChange,
): Promise<ApiResponse> {
  const chats = container.read(chatServiceProvider)
  const reply = await lookIfUnclear(await ask(chats, chatId, userId), async () => {
    const { code, data = [] } = await chats.searchMembers(chatId, userId)
    return code === 0 && isDone(data.find((member) => member.userId === userId))
  })
  container.invalidate(chatMembersProvider(chatId))
  container.invalidate(chatDetailProvider(chatId))
  return reply
}
