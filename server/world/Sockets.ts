/**
 * Keeps open connections grouped by user, so that one frame can reach each device somebody has
 * connected. A user has an entry only while at least one connection is open, and `isOnline` relies
 * on that.
 */
export interface Frame {
  type: string
  [field: string]: unknown
}

export interface Connection {
  userId: string
  deviceId: string
  send(frame: Frame): void
  close(): void
}

/** The open sockets of everybody who is online. */
export class Sockets {
  private readonly byUser = new Map<string, Set<Connection>>()

  add(connection: Connection) {
    const open = this.byUser.get(connection.userId) ?? new Set()
    this.byUser.set(connection.userId, open.add(connection))
  }

  remove(connection: Connection) {
    const open = this.byUser.get(connection.userId)
    open?.delete(connection)
    if (open?.size === 0) this.byUser.delete(connection.userId)
  }

  isOnline(userId: string): boolean {
    return this.byUser.has(userId)
  }

  of(userId: string): Connection[] {
    return [...(this.byUser.get(userId) ?? [])]
  }

  send(userIds: Iterable<string>, frame: Frame) {
    // The set keeps a user who is named twice from getting the frame twice.
    for (const userId of new Set(userIds)) {
      for (const connection of this.of(userId)) connection.send(frame)
    }
  }
}
