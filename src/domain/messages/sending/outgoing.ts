import type { SerialQueue } from '@/core/utils/SerialQueue'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import type { Message } from '@/domain/chatService/models/Message'
import type { SendOptions } from '@/domain/chatService/sendingOperations'
import { kindFacts } from '@/domain/kinds/messageKinds'
import { isLocalPath } from '@/platform/localFiles'
import { askBeforePageEnd } from '@/platform/pageEnd'
import { fromApiMessage } from '../fromApiMessage'
import { isSyncedRow } from '../list/isSyncedRow'
import type { MessageList } from '../list/MessageList'
import { sortMessageItemsNewestFirst } from '../list/sortMessageItemsNewestFirst'
import { copyWith, isUnsent, type MessageItem, type ReplyInfo } from '../MessageItem'
import { selfName } from '../texts/messageTexts'
import { messageContentOf } from './messageContentOf'
import { SendFailure } from './SendFailure'
import { takeBackAgain } from './takeBack'
import { videoFailureText } from './videoFailureText'

// What all ways of sending share: the row that is there at once, the request, and how it ended.

/** The row of a message that is about to be sent. */
export function ownRow(
  list: MessageList,
  given: Pick<MessageItem, 'type' | 'content'> & Partial<MessageItem>,
): MessageItem {
  return {
    id: crypto.randomUUID(),
    chatId: list.chatId,
    senderId: list.userId,
    senderName: selfName(),
    isMe: true,
    status: 'sending',
    isRead: false,
    createdAt: new Date(),
    isEdited: false,
    isDeleted: false,
    burnLocked: false,
    seq: 0,
    reactions: [],
    ...given,
    burnAfterRead: given.burnAfterRead ?? false,
    burnAfterSeconds: given.burnAfterSeconds ?? 0,
  }
}

/** Shows the row first in the list; one with the same id gives way. */
export function stage(list: MessageList, row: MessageItem): void {
  list.publish([row, ...list.state.filter(({ id }) => id !== row.id)])
  // A picture that is written into its own address is too large for the cache.
  if (!row.mediaUrl?.startsWith('data:')) void askBeforePageEnd(list.cache.save([row]))
}

type Steps = (signal: AbortSignal) => Promise<void>

/**
 * Runs the steps of one send. They go on when the user leaves the conversation, and end when
 * another account signs in. A step that throws makes the row fail.
 */
export async function send(list: MessageList, id: string, steps: Steps): Promise<void> {
  const upload = new AbortController()
  list.uploads.set(upload, id)
  await list.outliving(async () => {
    try {
      await steps(upload.signal)
    } catch (error) {
      console.debug('[Message] Send error:', error)
      if (!isPending(list, id)) return
      markFailed(list, id, error)
      if (!list.queue.isOnline) void sendWhenOnline(list, id, steps)
    }
  })
  list.uploads.delete(upload)
}

/**
 * Uploads what a row is made of, as soon as those before it are through. Without a network it fails at
 * once: whoever tried for longer would fall behind those that waited.
 */
export const uploadInTurn = (
  list: MessageList,
  turns: SerialQueue,
  id: string,
  upload: () => Promise<void>,
): Promise<void> =>
  turns.run(async () => {
    if (!isPending(list, id)) return
    if (!list.queue.isOnline) throw new Error('No network')
    await upload()
  })

/** Only the network was missing: nobody has to send it again by hand. */
function sendWhenOnline(list: MessageList, id: string, steps: Steps): Promise<void> {
  return list.outliving(async () => {
    await list.queue.whenOnline()
    if (!list.mounted || list.row(id)?.status !== 'failed') return
    const row = list.update(id, { status: 'sending' })
    // Only the answer to the message was lost: what has been uploaded is not uploaded again.
    const isUploaded = row?.mediaUrl && !isLocalPath(row.mediaUrl)
    await send(list, id, isUploaded ? () => deliver(list, id) : steps)
  })
}

/** Asked after every wait: what was deleted, or has arrived on another road, is left alone. */
export function isPending(list: MessageList, id: string): boolean {
  const row = list.row(id)
  return list.mounted && row?.status === 'sending' && !row.isDeleted
}

/** Posts what a pending row says, and marks it sent. */
export async function deliver(list: MessageList, id: string): Promise<void> {
  const row = list.row(id)
  if (!row || !isPending(list, id)) return
  const reply = await post(list, row)
  if (reply.code !== 0 || !reply.data) throw new SendFailure(reply)
  markSent(list, id, reply.data)
}

/** The row's id goes along: however often the message is sent, it exists once. */
export async function post(
  list: MessageList,
  row: MessageItem,
  options: SendOptions = {},
): Promise<ApiResponse<Message>> {
  const content = messageContentOf(row)
  const type = kindFacts(row.type).wire
  if (!content || !type) throw new Error(`A ${row.type} without content cannot be sent`)
  return list.parts.chats.sendMessage(list.chatId, content, type, {
    msgId: row.id,
    burnAfterRead: row.burnAfterRead,
    burnAfterSeconds: row.burnAfterSeconds,
    replyTo: row.replyTo && quoted(row.replyTo),
    ...options,
  })
}

/** The quoted message as the server wants to hear of it. */
export const quoted = ({ msgId, senderName = '', content }: ReplyInfo) => ({
  msgId,
  senderId: '',
  senderName,
  content,
})

/** The server has the message. What events have said about it meanwhile stays. */
export function markSent(list: MessageList, id: string, message: Message): void {
  void list.queue.dequeue(id)
  takeBackAgain(list, id)
  const row = list.row(id)
  if (!row) return
  // Sent a second time, it may have been read long ago.
  const { status, isRead } = fromApiMessage(message, list.userId)
  const sent = copyWith(row, {
    id: message.msgId,
    seq: message.seq,
    ...(isUnsent(row) && { status, isRead }),
    createdAt: isSyncedRow(row) ? message.createdAt : undefined,
  })
  const others = list.state.filter((other) => other.id !== id && other.id !== sent.id)
  list.publish(sortMessageItemsNewestFirst([sent, ...others]))
  list.history.arrived(message.seq)
  if (sent.id !== id) void list.cache.remove(id)
  void list.cache.save([sent])
}

export function markFailed(list: MessageList, id: string, error?: unknown): void {
  const isVideo = list.row(id)?.type === 'video'
  const videoFailure = isVideo ? videoFailureText(error) : undefined
  const row = list.update(id, { status: 'failed', videoFailure })
  if (row) void list.cache.save([row])
}

/** The server does not want the message: nothing of it stays. */
export function withdraw(list: MessageList, id: string): void {
  void list.queue.dequeue(id)
  list.remove(id)
  void list.cache.remove(id)
}
