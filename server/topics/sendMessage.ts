/*
 * Sends, forwards and buzzes, and tells clients whether a message arrived. Membership of the chat
 * comes first in all of these, as it also supplies the chat and the member that the sending rules
 * need. A new message is then checked by those rules, stored by `postMessage` and answered in the
 * view of the asking user.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { ChatType, Role } from '../world/Chat'
import { type MessageContent, MessageType } from '../world/Message'
import { messageView } from '../world/messageView'
import { postMessage } from '../world/postMessage'
import { existingMessage, membership } from './membership'
import {
  refuseForbiddenContent,
  refuseIncomplete,
  refuseUnwelcome,
  refuseWrongEncryption,
} from './sendingRules'

export const sendMessageRoutes: Routes = {
  'POST /message/send': sendMessage,
  'POST /message/send-status': tellWhetherSent,
  'POST /message/forward': forwardMessage,
  'POST /message/group-buzz/:chat': buzzGroup,
}

/** A message id that is known already answers with the stored message: the client tried again. */
function sendMessage(call: SignedInCall) {
  const { world, user, body } = call
  const { chat, member } = membership(world, body.text('chat_id'), user)
  // An empty id counts as none, so the message is not taken for a repeat.
  const msgId = body.optionalText('msg_id') || undefined
  const known = chat.messagesById.get(msgId ?? '')
  // An id that belongs to somebody else's message is refused, so that their message is not
  // returned as the caller's own.
  if (known && known.senderId !== user.uuid) throw new Refusal(400, '参数错误')
  if (known) return messageView(world, chat, known)

  const type = body.integer('type')
  const e2ee = body.optionalObject('e2ee')
  // An encrypted message has empty content here. That is why `refuseIncomplete` is skipped for it,
  // and why the later search for links finds nothing.
  const content: MessageContent = e2ee ? {} : body.object('content')
  refuseWrongEncryption(call, e2ee !== undefined, type)
  if (!e2ee) refuseIncomplete(type, content)
  refuseUnwelcome(call, chat, member)
  refuseForbiddenContent(chat, member, type, content)

  // `mentions` and `msgId` are spread in when they were given; otherwise the draft lacks the key
  // altogether.
  const message = postMessage(world, chat, {
    senderId: user.uuid,
    type,
    content,
    e2ee,
    mediaRefs: body.texts('media_refs'),
    replyTo: body.optionalObject('reply_to'),
    ...(body.has('mentions') && { mentions: body.texts('mentions') }),
    burnAfterRead: body.optionalFlag('burn_after_read') ?? false,
    burnAfterSeconds: body.integer('burn_after_seconds', 0),
    ...(msgId && { msgId }),
  })
  return messageView(world, chat, message)
}

/** For clients that have sent something and got no answer. */
function tellWhetherSent({ world, user, body }: SignedInCall) {
  const { chat } = membership(world, body.text('chat_id'), user)
  // An unknown id gives undefined, which equals no uuid, so the answer is false.
  return { accepted: chat.messagesById.get(body.text('msg_id'))?.senderId === user.uuid }
}

function forwardMessage(call: SignedInCall) {
  const { world, user, body } = call
  // The user must belong to both chats, but the sending rules apply to the target alone.
  const source = membership(world, body.text('source_chat_id'), user)
  const original = existingMessage(source.chat, body.text('source_msg_id'))
  const { chat, member } = membership(world, body.text('target_chat_id'), user)
  const { type, content, e2ee, mediaRefs, revokedBy } = original
  if (revokedBy) throw new Refusal(404, '消息不存在')
  refuseUnwelcome(call, chat, member)
  refuseForbiddenContent(chat, member, type, content)
  // A reply, mentions and burn settings of the original are not carried over.
  const draft = { senderId: user.uuid, type, content, e2ee, mediaRefs }
  return messageView(world, chat, postMessage(world, chat, draft))
}

const buzzPauseMs = 60_000

function buzzGroup({ world, user, params }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  if (chat.type !== ChatType.group || member.role !== Role.owner) {
    throw new Refusal(403, '只有群主可以发送群震动')
  }
  // The pause is measured from the last buzz stored in the chat. After one at 12:00:00, another at
  // 12:00:59 is refused and one at 12:01:00 passes.
  const last = chat.messages.findLast((message) => message.groupBuzz)
  if (last && Date.now() - last.createdAt.getTime() < buzzPauseMs) {
    throw new Refusal(429, '操作过于频繁，请稍后再试')
  }
  const content = { text: '群震动' }
  postMessage(world, chat, {
    senderId: user.uuid,
    type: MessageType.text,
    content,
    groupBuzz: true,
  })
}
