import { WebSocket } from 'ws'
import { type Guest, RoomClose } from '../world/Rooms'
import type { World } from '../world/World'
import { readFrame } from './readFrame'

const warningMs = 30_000
const brokenLine = 1011
/** What a socket says that was closed on purpose. */
const goodbyes = [1000, 1005]

/** Takes a device into the room that its pass opens, until the line or the pass ends. */
export function acceptRoomLine({ rooms }: World, query: URLSearchParams, socket: WebSocket) {
  const channel = query.get('channel') ?? ''
  const userId = query.get('user') ?? ''
  const guest: Guest = {
    userId,
    tell: (frame) => {
      if (socket.readyState === WebSocket.OPEN) socket.send(JSON.stringify(frame))
    },
    close: (code) => socket.close(code),
  }
  const timers: NodeJS.Timeout[] = []
  const forgetTimers = () => {
    for (const timer of timers.splice(0)) clearTimeout(timer)
  }
  const admit = (token: unknown): boolean => {
    const pass = rooms.passOf(String(token), channel, userId)
    forgetTimers()
    const left = pass ? pass.expiresAt.getTime() - Date.now() : 0
    if (!pass) guest.close(RoomClose.refused)
    else {
      timers.push(
        setTimeout(() => guest.tell({ type: 'expiring' }), Math.max(left - warningMs, 0)),
        setTimeout(() => guest.close(RoomClose.refused), left),
      )
    }
    return pass !== undefined
  }

  socket.on('error', () => socket.terminate())
  if (rooms.isCutOff(userId)) return guest.close(brokenLine)
  if (!admit(query.get('token'))) return
  socket.on('message', (data) => {
    const { type, to, signal, token } = readFrame(data) ?? {}
    if (type === 'signal') rooms.passOn(channel, guest, to, signal)
    if (type === 'renew') admit(token)
  })
  socket.on('close', (code) => {
    forgetTimers()
    rooms.leave(channel, guest, goodbyes.includes(code) ? 'left' : 'dropped')
  })
  rooms.enter(channel, guest)
}
