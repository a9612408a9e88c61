/*
 * Holds the rules a message must pass before it is stored. Each of the exported functions returns
 * quietly or throws a `Refusal`, so callers run them in a row and stop at the first objection.
 * They look at different things: the content's completeness, the encryption mode, the member's
 * right to write, and what a group forbids.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import { type Chat, ChatType, isSilenced, type Member, peerOf } from '../world/Chat'
import { isStaff } from '../world/chatView'
import { type MessageContent, MessageType } from '../world/Message'

/** Kinds that people send, with the part of the content that carries them. */
const contentParts: Record<number, string> = {
  [MessageType.text]: 'text',
  [MessageType.image]: 'media',
  [MessageType.video]: 'media',
  [MessageType.voice]: 'voice',
  [MessageType.file]: 'file',
  [MessageType.location]: 'location',
  [MessageType.contact]: 'contact',
}

export function refuseIncomplete(type: number, content: MessageContent) {
  // Kinds outside the table, such as system messages and red packets, cannot be sent this way.
  const part = contentParts[type]
  if (!part) throw new Refusal(400, '当前消息类型暂不支持发送')
  if (!content[part]) throw new Refusal(400, '参数错误', { data: { detail: `missing: ${part}` } })
  // `Object()` lets a plain string be read like an object: text has no `url` and passes.
  const { url } = Object(content[part])
  if (url !== undefined && !isReachable(url)) {
    throw new Refusal(400, '参数错误', { data: { detail: `nobody else can read ${url}` } })
  }
}

/** A path or address on the sender's own device shows nothing to anybody else. */
const isReachable = (url: unknown) => /^(?:https?:\/\/|\/uploads\/)/.test(String(url))

/**
 * Mode `plain` refuses encrypted messages and `strict` refuses unencrypted ones; under another
 * mode both pass. Leaving out the type means that a message is being edited.
 */
export function refuseWrongEncryption(call: SignedInCall, isEncrypted: boolean, type?: number) {
  const mode = call.settings.message_crypto_mode
  if (isEncrypted && mode === 'plain') throw new Refusal(400, '当前系统已关闭消息加密')
  if (isEncrypted || mode !== 'strict') return
  if (type === undefined) throw new Refusal(400, '严格加密模式下，编辑消息必须使用端到端加密')
  if (!contentParts[type]) throw new Refusal(400, '严格加密模式下，当前消息类型暂不支持发送')
  throw new Refusal(400, '严格加密模式下，消息必须使用端到端加密发送')
}

/** May this member write here at all? */
export function refuseUnwelcome({ world, user }: SignedInCall, chat: Chat, member: Member) {
  // Without a peer, both block checks are skipped.
  const peerId = peerOf(chat, user.uuid)
  if (peerId && world.contacts.hasBlocked(peerId, user.uuid)) {
    throw new Refusal(403, '对方已将您拉黑')
  }
  if (peerId && world.contacts.hasBlocked(user.uuid, peerId)) {
    throw new Refusal(403, '您已将对方拉黑')
  }
  // Stands before the staff check, so silenced staff are refused too.
  if (isSilenced(member)) throw new Refusal(403, '您已被禁言')
  if (isStaff(member) || chat.type === ChatType.private) return
  if (chat.type === ChatType.channel) throw new Refusal(403, '只有管理员可以在频道发布消息')
  if (!chat.rules.canSendMessage) throw new Refusal(403, '该群已开启全员禁言')
}

const link = /(?:https?:\/\/|www\.)[^\s<>]+/i
/**
 * Voice messages are not among these, so a ban on media leaves them allowed.
 */
const mediaTypes: number[] = [MessageType.image, MessageType.video, MessageType.file]

export function refuseForbiddenContent(
  chat: Chat,
  member: Member,
  type: number,
  content: MessageContent,
) {
  // Staff, and chats other than groups, are exempt from both bans.
  if (chat.type !== ChatType.group || isStaff(member)) return
  if (!chat.rules.canSendMedia && mediaTypes.includes(type)) {
    throw new Refusal(403, '该群已禁止成员发送图片、视频和文件')
  }
  if (!chat.rules.canSendLinks && link.test(content.text ?? '')) {
    throw new Refusal(403, '该群已禁止成员发送链接')
  }
}
