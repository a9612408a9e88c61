import { useContainer } from '@/core/container/react'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'
import { canOpenMemberProfiles } from '@/domain/chats/canOpenMemberProfiles'
import { knownDetailProvider } from '@/domain/chats/knownDetailProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import { userName } from '../parts/shownNames'

/** Opens the profile of a member, unless the group keeps that from the user. */
export function useOpenMember(chatId: string): (member: ChatMember) => void {
  const container = useContainer()
  const router = useRouter()
  return ({ userId, displayName, avatar }) => {
    if (!canOpenMemberProfiles(container.read(knownDetailProvider(chatId)).chat)) return
    const query = { source_group_id: chatId, name: userName(displayName), avatar }
    void router.push(locationFor('userProfile', { userId }, query))
  }
}
