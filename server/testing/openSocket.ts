import { WebSocket } from 'ws'
import type { Frame } from '../world/Sockets'
import type { TestUser } from './standIn'

/** A device's socket, for tests in Node.js that wait for what the server says. */
export async function openSocket(address: string, user: TestUser) {
  const socket = new WebSocket(`${address}/api/v1/ws?device_type=android&token=${user.token}`)
  const frames: Frame[] = []
  let wake = () => {}
  socket.on('message', (data) => {
    frames.push(JSON.parse(String(data)))
    wake()
  })
  await new Promise((resolve, reject) => socket.once('open', resolve).once('error', reject))

  return {
    send: (frame: Frame) => socket.send(JSON.stringify(frame)),
    /** The next frame of this type, whether it is there already or still to come. */
    next: async (type: string): Promise<Frame> => {
      for (;;) {
        const index = frames.findIndex((frame) => frame.type === type)
        if (index >= 0) return frames.splice(index, 1)[0]!
        await new Promise<void>((resolve) => {
          wake = resolve
        })
      }
    },
    closed: new Promise<void>((resolve) => socket.once('close', () => resolve())),
    close: () => socket.close(),
  }
}
