import type { MessageItem, ReplyInfo } from '@/domain/messages/MessageItem'
import { selfName } from '@/domain/messages/texts/messageTexts'
import { quotedWords } from '../composer/messagePreview'

/** Reads quotes from the messages themselves where they are here: whoever answers may claim anything. */
export function quoteReader(
  messages: readonly MessageItem[],
  nameOf: (message: MessageItem) => string,
): (reply: ReplyInfo) => ReplyInfo {
  const here = new Map(messages.map((message) => [message.id, message]))
  return (reply) => {
    const quoted = here.get(reply.msgId)
    if (!quoted) return reply
    const senderName = quoted.isMe ? selfName() : nameOf(quoted)
    return { msgId: quoted.id, senderName, content: quotedWords(quoted) }
  }
}
