import type { Chat } from '@/domain/chatService/models/Chat'
import type { ChatItem } from './ChatItem'

interface Known {
  readonly contacts: readonly { readonly id: string; readonly uuid: string }[]
  readonly detail?: Chat
  readonly row?: ChatItem
}

/**
 * The uuid of the other person in a private conversation, from whatever is known of it. Some rows
 * have only the person's number, which the contacts can resolve.
 */
export function privatePeerUuid(chatId: string, known: Known): string | undefined {
  const isPerson = (id: string | undefined): id is string => Boolean(id) && id !== chatId
  const { contacts, detail, row } = known

  const isDetail = detail?.type === 'private' && [detail.uuid, detail.id].includes(chatId)
  const fromDetail = isDetail ? detail.targetUserId?.trim() : undefined
  if (isPerson(fromDetail)) return fromDetail

  if (row?.id !== chatId || row.type !== 'private') return undefined
  const fromRow = row.peerUuid?.trim()
  if (isPerson(fromRow)) return fromRow

  const peerId = row.peerUserId?.trim()
  if (!isPerson(peerId)) return undefined
  const contact = contacts.find(({ id, uuid }) => id === peerId || uuid === peerId)
  const fromContact = contact?.uuid.trim()
  return isPerson(fromContact) ? fromContact : undefined
}
