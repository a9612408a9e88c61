export interface PhoneCall {
  id: number
  type: 'voice' | 'video'
  callerId: string
  calleeId: string
  callerDevice: string
  /** The one that answered. */
  calleeDevice?: string
  /** Who has been heard from the room. */
  present: Set<string>
  /** When both were there. */
  connectedAt?: Date
  isOver: boolean
}

type NewCall = Pick<PhoneCall, 'type' | 'callerId' | 'calleeId' | 'callerDevice'>

/** Calls between two people. */
export class Calls {
  private readonly byId = new Map<number, PhoneCall>()
  private readonly patience = new Map<string, NodeJS.Timeout>()
  private lastId = 7_000_000

  add(given: NewCall): PhoneCall {
    const call: PhoneCall = { ...given, id: ++this.lastId, present: new Set(), isOver: false }
    this.byId.set(call.id, call)
    return call
  }

  get(id: number): PhoneCall | undefined {
    return this.byId.get(id)
  }

  running(): PhoneCall[] {
    return [...this.byId.values()].filter((call) => !call.isOver)
  }

  ringingFor(userId: string): PhoneCall[] {
    return this.running().filter((call) => call.calleeId === userId && !call.calleeDevice)
  }

  /** The user has so many seconds to be heard of again. */
  awaitUser(call: PhoneCall, userId: string, seconds: number, missed: () => void) {
    this.stopWaiting(call, userId)
    this.patience.set(`${call.id} ${userId}`, setTimeout(missed, seconds * 1000).unref())
  }

  end(call: PhoneCall) {
    call.isOver = true
    for (const userId of [call.callerId, call.calleeId]) this.stopWaiting(call, userId)
  }

  private stopWaiting({ id }: PhoneCall, userId: string) {
    clearTimeout(this.patience.get(`${id} ${userId}`))
    this.patience.delete(`${id} ${userId}`)
  }
}
