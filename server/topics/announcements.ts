import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { type Announcement, ChatType } from '../world/Chat'
import { isStaff } from '../world/chatView'
import type { World } from '../world/World'
import { membership } from './membership'

export const announcementRoutes: Routes = {
  'GET /chat/:chat/announcements': listAnnouncements,
  'POST /chat/:chat/announcements': announce,
  'PUT /chat/:chat/announcements/:announcement': rewrite,
  'DELETE /chat/:chat/announcements/:announcement': withdraw,
}

function listAnnouncements({ world, user, params, query }: SignedInCall) {
  const { chat } = membership(world, params.chat!, user)
  const page = query.integer('page', 1)
  const size = query.integer('page_size', 20)
  const list = chat.announcements
    .toReversed()
    .slice((page - 1) * size, page * size)
    .map((announcement) => announcementView(world, announcement))
  return { list, total: chat.announcements.length, page, page_size: size }
}

function announcementView(world: World, announcement: Announcement) {
  const author = world.users.get(announcement.authorId)
  return {
    id: announcement.id,
    content: announcement.content,
    author_id: author?.id ?? 0,
    author_name: author?.nickname ?? null,
    author_avatar: author?.avatar ?? null,
    is_pinned: false,
    created_at: announcement.createdAt.toISOString(),
    updated_at: announcement.updatedAt.toISOString(),
  }
}

function groupToManage({ world, user, params }: SignedInCall) {
  const { chat, member } = membership(world, params.chat!, user)
  if (chat.type === ChatType.private || !isStaff(member)) throw new Refusal(403, '没有管理权限')
  return chat
}

function contentOf({ body }: SignedInCall): string {
  const content = body.text('content').trim()
  if (!content) throw new Refusal(400, '公告内容不能为空')
  return content
}

function announce(call: SignedInCall) {
  const chat = groupToManage(call)
  const content = contentOf(call)
  const now = new Date()
  const id = (chat.announcements.at(-1)?.id ?? 0) + 1
  chat.announcements.push({
    id,
    content,
    authorId: call.user.uuid,
    createdAt: now,
    updatedAt: now,
  })
  const frame = { type: 'chat_announcement', chat_id: chat.id, content }
  call.world.sockets.send(chat.members.keys(), frame)
}

function existingAnnouncement(call: SignedInCall) {
  const chat = groupToManage(call)
  const found = chat.announcements.find(({ id }) => String(id) === call.params.announcement)
  if (!found) throw new Refusal(404, '公告不存在')
  return { chat, found }
}

function rewrite(call: SignedInCall) {
  const { chat, found } = existingAnnouncement(call)
  found.content = contentOf(call)
  found.updatedAt = new Date()
  const frame = { type: 'chat_announcement_updated', chat_id: chat.id, content: found.content }
  call.world.sockets.send(chat.members.keys(), frame)
}

function withdraw(call: SignedInCall) {
  const { chat, found } = existingAnnouncement(call)
  chat.announcements = chat.announcements.filter((other) => other !== found)
  const frame = { type: 'chat_announcement_deleted', chat_id: chat.id }
  call.world.sockets.send(chat.members.keys(), frame)
}
