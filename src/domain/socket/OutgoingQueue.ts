import type { WSMessage } from './WSMessage'

const CAPACITY = 500

/** Old news by the time that the connection is back. */
const momentary = new Set(['ping', 'pong', 'typing'])

/** Frames that wait for the connection, in the order in which they were sent. */
export class OutgoingQueue {
  private readonly frames: WSMessage[] = []

  add(frame: WSMessage): void {
    if (momentary.has(frame.type)) return
    if (this.frames.length < CAPACITY) this.frames.push(frame)
    else console.debug(`[WS] Queue full, dropping: ${frame.type}`)
  }

  /** Hands the frames over, as long as they are taken. */
  flush(write: (frame: WSMessage) => boolean): void {
    if (this.frames.length === 0) return
    console.debug(`[WS] Flushing ${this.frames.length} queued messages`)
    const refused = this.frames.findIndex((frame) => !write(frame))
    this.frames.splice(0, refused < 0 ? this.frames.length : refused)
  }

  clear(): void {
    this.frames.length = 0
  }
}
