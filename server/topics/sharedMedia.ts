/*
 * Finds messages in a chat by kind, by position or by keyword. The requests go through
 * `membership` and then `visible`, so nobody gets revoked messages or ones hidden from them.
 * Lists, counts and the search narrow this further with `readable`; the media window does not, and
 * so includes encrypted and burning pictures.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { type Chat, isVisibleTo, type Member } from '../world/Chat'
import { type Message, MessageType } from '../world/Message'
import { messageView } from '../world/messageView'
import type { World } from '../world/World'
import { membership } from './membership'

export const sharedMediaRoutes: Routes = {
  'GET /message/media': listShared,
  'GET /message/media/count': countShared,
  'POST /message/media/window': listAround,
  'GET /chat/:chat/search': searchMessages,
}

const isMedia = ({ type }: Message) => type === MessageType.image || type === MessageType.video

/**
 * The list and the counts share these tests, so a count agrees with the `total` of its list.
 */
const kinds: Record<string, (message: Message) => boolean> = {
  media: isMedia,
  file: ({ type }) => type === MessageType.file,
  voice: ({ type }) => type === MessageType.voice,
  link: ({ type, content }) =>
    type === MessageType.text && /(?:https?:\/\/|www\.)\S/i.test(content.text ?? ''),
}

/** Newest first. */
const visible = (chat: Chat, member: Member) =>
  chat.messages.filter((row) => !row.revokedBy && isVisibleTo(member, row)).reverse()

/** What the server can look into and everybody may see again: neither encrypted nor to be burnt. */
const readable = (chat: Chat, member: Member) =>
  visible(chat, member).filter((row) => !row.e2ee && !row.burnAfterRead)

function listShared({ world, user, query }: SignedInCall) {
  const { chat, member } = membership(world, query.text('chat_id'), user)
  const isWanted = kinds[query.text('type')]
  if (!isWanted) throw new Refusal(400, '参数错误')
  const page = query.integer('page', 1)
  const limit = query.integer('limit', 20)
  const found = readable(chat, member).filter(isWanted)
  // Pages start at 1: with a limit of 20, page 3 covers positions 40 to 59. A page past the end is
  // empty, but `total` stays the same.
  const rows = found.slice((page - 1) * limit, page * limit)
  return { list: rows.map((row) => hit(world, row)), total: found.length, page, limit }
}

/** A message in a list of results, known by the id that everybody uses for it. */
function hit(world: World, message: Message) {
  const sender = world.users.get(message.senderId)
  return {
    id: message.msgId,
    chat_id: message.chatId,
    sender_id: message.senderId,
    sender_name: sender?.nickname ?? null,
    sender_avatar: sender?.avatar ?? null,
    type: message.type,
    content: message.content,
    created_at: message.createdAt.toISOString(),
  }
}

function countShared({ world, user, query }: SignedInCall) {
  const { chat, member } = membership(world, query.text('chat_id'), user)
  const messages = readable(chat, member)
  const counts = Object.entries(kinds).map(([kind, isWanted]) => [
    kind,
    messages.filter(isWanted).length,
  ])
  return Object.fromEntries(counts)
}

const windowSize = 20

/** The next pictures and videos beyond a message; `next_seq` 0 means that there are no more. */
function listAround({ world, user, body }: SignedInCall) {
  const { chat, member } = membership(world, body.text('chat_id'), user)
  const seq = body.integer('seq')
  const isNewer = body.text('direction') === 'newer'
  const newestFirst = visible(chat, member).filter(isMedia)
  // Both directions put the nearest message first. Among seqs 9, 7, 5 and 3, asking from 5 gives
  // 7, 9 for newer and 3 for older; 5 itself is left out.
  const beyond = isNewer
    ? newestFirst.filter((message) => message.seq > seq).reverse()
    : newestFirst.filter((message) => message.seq < seq)
  const shown = beyond.slice(0, windowSize)
  // With 25 messages beyond, 20 are shown and `next_seq` is the seq of the twentieth. Sent back as
  // `seq`, it gives the other 5 and a `next_seq` of 0.
  return {
    messages: shown.map((message) => messageView(world, chat, message)),
    next_seq: beyond.length > windowSize ? shown.at(-1)!.seq : 0,
  }
}

function searchMessages({ world, user, params, query }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  const keyword = query.text('keyword').toLowerCase()
  // Letter case is ignored, as both sides are lowered. Messages without text never match.
  const found = readable(chat, member).filter(
    ({ type, content }) =>
      type !== MessageType.system && content.text?.toLowerCase().includes(keyword),
  )
  // The list stops at the 100 newest hits, while `total` counts them all.
  return { list: found.slice(0, 100).map((row) => hit(world, row)), total: found.length }
}
