import { seedMessages } from '../testing/seedMessages'
import { ChatType, Role } from '../world/Chat'
import { MessageType } from '../world/Message'
import type { User } from '../world/Users'
import type { World } from '../world/World'
import type { Attachment, Conversation } from './conversations'
import { makeVoiceNote } from './makeVoiceNote'
import { gifMessage, photoMessage, videoMessage } from './pictureMessages'

type People = Map<string, User>

export function addConversation(world: World, people: People, conversation: Conversation) {
  const { type, name, description, members, lines } = conversation
  const chat = world.chats.add({ type: ChatType[type ?? 'private'], name, description })
  const idOf = (username: string) => people.get(username)!.uuid
  for (const [index, username] of members.entries()) {
    world.chats.join(chat, idOf(username), index === 0 && type ? Role.owner : Role.member)
  }

  let minutesAgo = conversation.endedMinutesAgo
  const messages = lines.toReversed().map(([who, what, gapMinutes = 2]) => {
    const message = { from: idOf(who), minutesAgo, ...messageOf(world, people, what) }
    minutesAgo += gapMinutes
    return message
  })
  seedMessages(world, chat, messages.reverse())

  for (const [username, count] of Object.entries(conversation.unread ?? {})) {
    chat.members.get(idOf(username))!.readSeq -= count
  }
  for (const username of conversation.pinnedBy ?? [])
    chat.members.get(idOf(username))!.isPinned = true
  for (const username of conversation.mutedBy ?? [])
    chat.members.get(idOf(username))!.isMuted = true

  const ownerId = idOf(members[0]!)
  const now = new Date()
  if (conversation.announcement) {
    const { announcement: content } = conversation
    chat.announcements.push({ id: 1, authorId: ownerId, content, createdAt: now, updatedAt: now })
  }
  const pinned = chat.messages[conversation.pinnedLine ?? -1]
  if (pinned) chat.pins.push({ messageId: pinned.msgId, pinnedBy: ownerId })
}

function messageOf(world: World, people: People, what: string | Attachment) {
  if (typeof what === 'string') return { type: MessageType.text, content: { text: what } }
  if ('photo' in what) return photoMessage(world, what)
  if ('gif' in what) return gifMessage(world)
  if ('video' in what) return videoMessage(world)
  if ('voiceSeconds' in what) return voiceMessage(world, what.voiceSeconds)
  if ('fileName' in what) return fileMessage(world, what.fileName, what.fileText)
  if ('contact' in what) return contactMessage(people.get(what.contact)!)
  const { place: title, address, latitude, longitude } = what
  const location = { title, address, latitude, longitude }
  return { type: MessageType.location, content: { location } }
}

const voiceNote = makeVoiceNote(4)

function voiceMessage(world: World, seconds: number) {
  const { path } = world.uploads.save({
    folder: 'voices',
    fileName: 'voice1.wav',
    bytes: voiceNote,
  })
  const voice = { url: path, duration: seconds * 1000, size: voiceNote.length }
  return { type: MessageType.voice, content: { voice } }
}

function fileMessage(world: World, name: string, text: string) {
  const bytes = Buffer.from(text)
  const { path } = world.uploads.save({ folder: 'files', fileName: 'file1.txt', bytes })
  const file = { url: path, name, size: bytes.length, mime_type: 'text/plain' }
  return { type: MessageType.file, content: { file } }
}

function contactMessage({ uuid, nickname, username, avatar = '' }: User) {
  const contact = { user_id: uuid, nickname, username, avatar }
  return { type: MessageType.contact, content: { contact } }
}
