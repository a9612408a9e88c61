import { WebSocket } from 'ws'
import { incomingCall } from '../world/incomingCall'
import type { Session } from '../world/Sessions'
import type { Connection, Frame } from '../world/Sockets'
import type { World } from '../world/World'
import { type ClientFrame, readFrame } from './readFrame'

/** Takes a signed-in device's socket into the world until it closes. */
export function acceptConnection(world: World, session: Session, socket: WebSocket) {
  const connection: Connection = {
    userId: session.userId,
    deviceId: session.device.id,
    send: (frame) => {
      if (socket.readyState === WebSocket.OPEN) socket.send(JSON.stringify(frame))
    },
    close: () => socket.close(1001),
  }
  const wasOnline = world.sockets.isOnline(session.userId)
  world.sockets.add(connection)
  if (!wasOnline) announcePresence(world, session.userId, true)
  // A phone that was asleep would have been woken by a push.
  for (const call of world.calls.ringingFor(session.userId)) {
    connection.send(incomingCall(world, call))
  }

  socket.on('message', (data, isBinary) => {
    const frame = isBinary ? undefined : readFrame(data)
    if (frame) answerFrame(world, connection, frame)
  })
  socket.on('error', () => socket.terminate())
  socket.on('close', () => {
    world.sockets.remove(connection)
    if (!world.sockets.isOnline(session.userId)) announcePresence(world, session.userId, false)
  })
}

function answerFrame(world: World, connection: Connection, { type, seq, data }: ClientFrame) {
  const details: ClientFrame = Object(data)
  if (type === 'ping') connection.send({ type: 'pong', seq, time: Date.now() })
  if (type === 'online') connection.send(onlineStatus(world, details.user_ids))
  if (type === 'typing') passOnTyping(world, connection.userId, details)
}

function onlineStatus(world: World, userIds: unknown): Frame {
  const ids = Array.isArray(userIds) ? userIds.map(String) : []
  const data = Object.fromEntries(ids.map((id) => [id, world.sockets.isOnline(id)]))
  return { type: 'online_status', data }
}

function passOnTyping(world: World, userId: string, { chat_id, action }: ClientFrame) {
  const chat = world.chats.get(String(chat_id))
  if (!chat?.members.has(userId) || (action !== 'start' && action !== 'stop')) return
  world.sockets.send(
    [...chat.members.keys()].filter((id) => id !== userId),
    {
      type: 'typing',
      chat_id: chat.id,
      user_id: userId,
      user_name: world.users.get(userId)?.nickname ?? '',
      action,
    },
  )
}

/** Contacts and people in a private chat with the user see whether the user is there. */
function announcePresence(world: World, userId: string, isOnline: boolean) {
  const user = world.users.get(userId)
  if (!user) return
  user.lastSeen = new Date()
  world.sockets.send(world.peopleAround(userId), {
    type: 'user_status',
    user_id: userId,
    is_online: isOnline,
  })
}
