/** The two places in which a user keeps things for their own devices. */
export type InboxName = 'file-assistant' | 'self-chat'

export interface InboxItem {
  id: number
  /** Given by the device that sent it, so that nothing comes in twice. */
  requestId: string
  deviceId: string
  createdAt: Date
  text: string
  /** Missing for a text. */
  file: { name: string; bytes: Buffer } | undefined
}

interface Place {
  owner: string
  inbox: InboxName
}

export class Inboxes {
  private readonly items = new Map<string, InboxItem[]>()
  /** The newest item that each device has shown. */
  private readonly read = new Map<string, number>()

  /** The newest first. */
  itemsOf({ owner, inbox }: Place): readonly InboxItem[] {
    return this.items.get(`${owner} ${inbox}`) ?? []
  }

  fileOf(owner: string, id: number): InboxItem['file'] {
    const all = [
      ...this.itemsOf({ owner, inbox: 'file-assistant' }),
      ...this.itemsOf({ owner, inbox: 'self-chat' }),
    ]
    return all.find((item) => item.id === id)?.file
  }

  add(place: Place, item: InboxItem) {
    const items = this.itemsOf(place)
    if (items.some(({ requestId }) => requestId === item.requestId)) return
    this.items.set(`${place.owner} ${place.inbox}`, [item, ...items])
  }

  remove(place: Place, id: number): boolean {
    const items = this.itemsOf(place)
    const left = items.filter((item) => item.id !== id)
    this.items.set(`${place.owner} ${place.inbox}`, left)
    return left.length < items.length
  }

  readId({ owner, inbox }: Place, deviceId: string): number {
    return this.read.get(`${owner} ${inbox} ${deviceId}`) ?? 0
  }

  markRead(place: Place, deviceId: string, id: number) {
    const readId = Math.max(id, this.readId(place, deviceId))
    this.read.set(`${place.owner} ${place.inbox} ${deviceId}`, readId)
  }
}
