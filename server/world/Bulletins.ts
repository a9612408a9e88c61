export interface Bulletin {
  id: number
  title: string
  content: string
  summary?: string
  link?: string
  images?: string[]
  createdAt: Date
}

/** Announcements of the service to everybody, and how far each user has read them. */
export class Bulletins {
  readonly all: Bulletin[] = []
  banner = { enabled: false, text: '', url: '' }
  private readonly readIds = new Map<string, number>()

  publish(bulletin: Omit<Bulletin, 'id'>) {
    this.all.unshift({ ...bulletin, id: (this.all[0]?.id ?? 0) + 1 })
  }

  unread(userId: string): number {
    const readId = this.readIds.get(userId) ?? 0
    return this.all.filter((bulletin) => bulletin.id > readId).length
  }

  markRead(userId: string, id: number) {
    this.readIds.set(userId, Math.max(this.readIds.get(userId) ?? 0, id))
  }
}
