import { localized } from '@/core/i18n/localized'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { refusalReasons } from '@/domain/api/refusalReasons'
import { isRefused } from '@/domain/chatService/isRefused'
import type { Message } from '@/domain/chatService/models/Message'
import { messageKinds } from '@/domain/kinds/messageKinds'
import { addNewMessage } from '../list/addNewMessage'
import type { MessageList } from '../list/MessageList'
import type { MessageItem, ReplyInfo } from '../MessageItem'
import type { OfflineMessage } from '../offline/OfflineMessage'
import { ChatCountdown } from './ChatCountdown'
import { isPending, markFailed, markSent, ownRow, post, quoted, stage, withdraw } from './outgoing'

export interface TextOptions {
  readonly burnAfterRead?: boolean
  /** User ids. */
  readonly mentions?: readonly string[]
  readonly replyTo?: ReplyInfo
  /** Called when the text waits for the network. */
  readonly onQueued?: () => void
}

/** Answers the text to show when the message was refused, else undefined. */
export async function sendText(
  list: MessageList,
  text: string,
  options: TextOptions,
): Promise<string | undefined> {
  if (ChatCountdown.tryParse(text)) return sendCountdown(list, text, options)
  const { burnAfterRead = false, replyTo, mentions = [] } = options
  const row = ownRow(list, { type: 'text', content: text, burnAfterRead, replyTo })
  stage(list, row)
  const queued = queuedText(list, row, mentions)
  if (!list.queue.isOnline) return enqueue(list, queued, options)

  // From here on a reload in the middle loses nothing.
  void list.queue.hold(queued)
  const reply = await list.turns.run(async () => {
    const older = list.queue.olderTexts(list.chatId)
    if (older) await older
    if (!isPending(list, row.id)) return notPosted
    return post(list, row, { mentions: mentions.length > 0 ? mentions : undefined })
  })
  if (reply.code === 0 && reply.data) {
    markSent(list, row.id, reply.data)
    return undefined
  }
  console.debug(`[Message] sendMessage failed: code=${reply.code}, message=${reply.message}`)
  if (isRefused(reply)) {
    withdraw(list, row.id)
    return refusalText(reply.message)
  }
  // The echo may have told already that the message arrived, or the user may have deleted it.
  if (!(await list.queue.holds(row.id))) return undefined
  markFailed(list, row.id)
  return enqueue(list, queued, options)
}

/** Deleted, or its author has signed out while it waited. */
const notPosted: ApiResponse<Message> = { code: -1, message: '' }

const queuedText = (
  list: MessageList,
  { id, content, burnAfterRead, replyTo }: MessageItem,
  mentions: readonly string[],
): OfflineMessage => ({
  id,
  owner: list.userId,
  chatId: list.chatId,
  type: 'text',
  content,
  createdAt: new Date(),
  retryCount: 0,
  burnAfterRead,
  replyTo: replyTo && quoted(replyTo),
  mentions,
})

async function enqueue(
  list: MessageList,
  message: OfflineMessage,
  { onQueued }: TextOptions,
): Promise<undefined> {
  await list.queue.enqueue(message)
  console.debug('[Message] Offline, queued text message:', message.id)
  onQueued?.()
}

/** A countdown runs from the moment at which the server got it: it is shown then, and never queued. */
async function sendCountdown(
  list: MessageList,
  text: string,
  { burnAfterRead, replyTo, mentions }: TextOptions,
): Promise<string | undefined> {
  if (!list.queue.isOnline) return localized(refusalReasons.countdownOffline)
  const guard = list.loads.next()
  const msgId = crypto.randomUUID()
  const reply = await list.parts.chats.sendMessage(list.chatId, { text }, messageKinds.text.wire, {
    msgId,
    burnAfterRead,
    replyTo: replyTo && quoted(replyTo),
    mentions: mentions?.length ? mentions : undefined,
  })
  if (isRefused(reply)) return refusalText(reply.message)
  await list.hidden.load()
  if (guard.stale && reply.data) return undefined
  if (reply.data?.msgId === msgId) addNewMessage(list, reply.data)
  const hasArrived = list.hidden.has(msgId) || (list.row(msgId)?.seq ?? 0) > 0
  return hasArrived ? undefined : localized(refusalReasons.countdownUnconfirmed)
}

const refusalText = (message: string) =>
  localizeServerMessage(message, { en: 'Send failed, please try again later' })
