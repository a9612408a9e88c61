import { type Fields, isObject } from '@/core/utils/json'
import { changesWalletState } from '../changesWalletState'
import { fromApiMessage } from '../fromApiMessage'
import { addNewMessage } from './addNewMessage'
import { lockIncomingBurnMessagesUpToSeq } from './burning'
import { clearConfirmedHistory } from './clearConfirmedHistory'
import { deleteMessage } from './deleteMessage'
import type { MessageList } from './MessageList'
import { markMessagesAsRead } from './reading'
import { hideReaction, showNewText, showNewVersion, showReaction, showRecalled } from './rowChanges'

type Handler = (list: MessageList, event: Fields) => Promise<void> | void

/** Events of one conversation, which they name. */
const handlers: Readonly<Record<string, Handler>> = {
  message_revoked: receiveRecall,
  read: receiveReceipt,
  read_receipt: receiveReceipt,
  reaction: receiveReaction,
  message_edited: receiveEdit,
  chat_history_cleared: clearConfirmedHistory,
  message_burned: receiveOwnReading,
  message_deleted: receiveDeletion,
}

/**
 * Follows what the server tells about this conversation; answers how to stop. The events are taken
 * in one after another: a recall must not overtake its message, which may have to be decrypted.
 */
export function followMessageEvents(list: MessageList): () => void {
  const { socket } = list.parts
  const follow = (type: string, handle: Handler) =>
    socket.on(type, (event) => {
      void list.events.run(() => list.paced(() => take(list, event, handle)))
    })
  const stops = [
    follow('new_message', receiveMessage),
    ...Object.entries(handlers).map(([type, handle]) => follow(type, ofThisChat(handle))),
    socket.on('connected', () => list.history.connected()),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}

async function take(list: MessageList, event: Fields, handle: Handler): Promise<void> {
  if (!list.mounted) return
  try {
    await handle(list, event)
  } catch (error) {
    console.debug('[Message] Event left out:', error)
  }
}

const ofThisChat =
  (handle: Handler): Handler =>
  (list, event) =>
    event.anyText('chat_id') === list.chatId ? handle(list, event) : undefined

async function receiveMessage(list: MessageList, event: Fields): Promise<void> {
  const { message: json } = event.source
  if (!isObject(json) || json.chat_id !== list.chatId) return
  const message = await list.parts.chats.parseIncomingMessage(json)
  await list.hidden.load()
  if (!message || !list.mounted) return
  addNewMessage(list, message)
  if (changesWalletState(message)) list.parts.walletChanged()
}

function receiveRecall(list: MessageList, event: Fields): void {
  showRecalled(list, event.anyText('msg_id', ''), event.anyText('revoker_id'))
}

function receiveReceipt(list: MessageList, event: Fields): void {
  const reader = event.anyText('user_id')
  if (reader === list.userId) return
  const seq = event.looseInteger('msg_seq', 0)
  console.debug(`[Message] Received read receipt from ${reader}: chatId=${list.chatId}, seq=${seq}`)
  markMessagesAsRead(list, seq)
}

function receiveReaction(list: MessageList, event: Fields): void {
  const [id, userId, emoji] = ['msg_id', 'user_id', 'emoji'].map((key) => event.anyText(key))
  if (!id || !userId || !emoji) return
  const userName = event.anyText('user_name', '')
  const action = event.anyText('action')
  if (action === 'add') showReaction(list, id, { emoji, userId, userName, createdAt: new Date() })
  if (action === 'remove') hideReaction(list, id, { emoji, userId })
}

/** The whole new message, or only its text. */
async function receiveEdit(list: MessageList, event: Fields): Promise<void> {
  const { message: json } = event.source
  const message = isObject(json) && (await list.parts.chats.parseIncomingMessage(json))
  if (message) return showNewVersion(list, fromApiMessage(message, list.userId))
  const id = event.anyText('msg_id')
  const text = event.anyText('new_content')
  if (id && text !== undefined) showNewText(list, id, text)
}

/** This user has read burning messages, here or on another device. */
function receiveOwnReading(list: MessageList, event: Fields): void {
  const isMine = event.anyText('user_id') === list.userId
  if (isMine) lockIncomingBurnMessagesUpToSeq(list, event.looseInteger('msg_seq', 0))
}

/** This user has deleted the message on another device. */
async function receiveDeletion(list: MessageList, event: Fields): Promise<void> {
  const id = event.anyText('msg_id')
  if (id) await deleteMessage(list, id)
}
