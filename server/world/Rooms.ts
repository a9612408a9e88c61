import { randomUUID } from 'node:crypto'

/** What one user shows to enter one room. */
export interface Pass {
  token: string
  channel: string
  userId: string
  expiresAt: Date
}

/** Somebody in a room, with the line to the device. */
export interface Guest {
  userId: string
  tell(frame: Record<string, unknown>): void
  close(code: number): void
}

export const RoomClose = { refused: 4401, removed: 4403, ended: 4410 } as const

/** Plays the cloud that carries sound and pictures: who may enter a room, and who is there. */
export class Rooms {
  /** How many seconds the passes of some users last, when not an hour. */
  readonly shortPasses = new Map<string, number>()
  private readonly passes = new Map<string, Pass>()
  private readonly guests = new Map<string, Map<string, Guest>>()
  private readonly unreachable = new Map<string, number>()

  issuePass(channel: string, userId: string): Pass {
    const seconds = this.shortPasses.get(userId) ?? 3600
    const expiresAt = new Date(Date.now() + seconds * 1000)
    const pass = { token: randomUUID(), channel, userId, expiresAt }
    this.passes.set(pass.token, pass)
    return pass
  }

  passOf(token: string, channel: string, userId: string): Pass | undefined {
    const pass = this.passes.get(token)
    const fits = pass?.channel === channel && pass.userId === userId
    return fits && pass.expiresAt.getTime() > Date.now() ? pass : undefined
  }

  /** Whoever comes in again on another line leaves the old one. */
  enter(channel: string, guest: Guest) {
    const present = this.in(channel)
    const previous = present.get(guest.userId)
    present.set(guest.userId, guest)
    previous?.close(RoomClose.removed)
    const others = [...present.values()].filter((other) => other !== guest)
    guest.tell({ type: 'entered', members: others.map(({ userId }) => userId) })
    for (const other of others) other.tell({ type: 'joined', user: guest.userId })
  }

  leave(channel: string, guest: Guest, reason: 'left' | 'dropped') {
    const present = this.in(channel)
    if (present.get(guest.userId) !== guest) return
    present.delete(guest.userId)
    for (const other of present.values()) other.tell({ type: 'left', user: guest.userId, reason })
    if (present.size === 0) this.guests.delete(channel)
  }

  passOn(channel: string, from: Guest, to: unknown, signal: unknown) {
    const receiver = this.in(channel).get(String(to))
    receiver?.tell({ type: 'signal', from: from.userId, signal })
  }

  /** Ends a call or meeting for everybody in it. */
  close(channel: string) {
    for (const guest of this.in(channel).values()) guest.close(RoomClose.ended)
    for (const [token, pass] of this.passes) if (pass.channel === channel) this.passes.delete(token)
  }

  /** Breaks the user's lines to all rooms, and keeps them broken for a while. */
  cutLines(userId: string, seconds: number) {
    this.unreachable.set(userId, Date.now() + seconds * 1000)
    for (const present of this.guests.values()) present.get(userId)?.close(1011)
  }

  isCutOff(userId: string): boolean {
    return (this.unreachable.get(userId) ?? 0) > Date.now()
  }

  private in(channel: string): Map<string, Guest> {
    const present = this.guests.get(channel) ?? new Map<string, Guest>()
    this.guests.set(channel, present)
    return present
  }
}
