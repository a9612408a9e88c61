import { type Fields, isObject } from '@/core/utils/json'
import { SerialQueue } from '@/core/utils/SerialQueue'
import { fromApiMessage } from '@/domain/messages/fromApiMessage'
import { recalledText } from '@/domain/messages/texts/messageTexts'
import type { LocalDatabase } from '@/domain/storage/LocalDatabase'
import { LocalStoreService } from '@/domain/storage/LocalStoreService'
import { MessageModel } from '@/domain/storage/models/MessageModel'
import type { ChatListParts } from './ChatList'

type Parts = Pick<ChatListParts, 'account' | 'chats' | 'socket'>
type Handler = (database: LocalDatabase, event: Fields, parts: Parts) => Promise<void>

const handlers: Readonly<Record<string, Handler>> = {
  message_revoked: (database, event) =>
    change(database, event, { isDeleted: true, content: recalledText() }),
  message_edited: receiveEdit,
  message_deleted: ({ messageModels }, event) =>
    messageModels.delete([event.anyText('msg_id', '')]),
  chat_history_cleared: ({ messageModels }, event) =>
    messageModels.deleteChat(event.anyText('chat_id', '')),
}

/**
 * An open conversation keeps its messages on this device up to date. This does it for all others, or the search
 * would find what has been recalled or deleted. Answers how to stop.
 */
export function followStoredMessages(parts: Parts): () => void {
  const { account, socket } = parts
  const events = new SerialQueue()
  const stops = Object.entries(handlers).map(([type, handle]) =>
    socket.on(type, (event) => {
      void events.run(() =>
        LocalStoreService.instance.use(account, `[Chat] ${type} not stored`, (database) =>
          handle(database, event, parts),
        ),
      )
    }),
  )
  return () => {
    for (const stop of stops) stop()
  }
}

/** The server sends the whole new message, or only its text. */
async function receiveEdit(database: LocalDatabase, event: Fields, parts: Parts): Promise<void> {
  const { message: json } = event.source
  const message = isObject(json) && (await parts.chats.parseIncomingMessage(json))
  const row = message ? fromApiMessage(message, parts.account) : undefined
  const content = row ? row.content : event.anyText('new_content')
  const { isClosed = false, editedAt = new Date() } = row ?? {}
  if (content !== undefined) await change(database, event, { content, isClosed, editedAt })
}

function change(
  database: LocalDatabase,
  event: Fields,
  changes: Partial<MessageModel>,
): Promise<void> {
  const { messageModels } = database
  return database.writeTransaction(async () => {
    const known = await messageModels.get(event.anyText('msg_id', ''))
    if (known && !known.isDeleted) {
      await messageModels.put([new MessageModel({ ...known, ...changes })])
    }
  })
}
