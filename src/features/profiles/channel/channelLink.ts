import { publicLinks, webClient } from '@/core/constants/hosts'
import type { Chat } from '@/domain/chatService/models/Chat'
import { locationFor } from '@/shared/router/routeTable'

/** What others open to find the channel. An invitation alone is no address that anything would open. */
export function channelLink(channelId: string, chat: Chat): string {
  if (publicLinks && chat.username) return `${publicLinks}/${chat.username}`
  const { inviteLink = '' } = chat
  if (/^https?:/.test(inviteLink)) return inviteLink
  return webClient + locationFor('channelProfile', { channelId })
}
