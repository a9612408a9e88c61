export interface FriendRequest {
  id: number
  fromId: string
  toId: string
  message: string
  sourceGroupId?: string | undefined
  status: 'pending' | 'accepted' | 'rejected'
  createdAt: Date
}

/** Who is whose contact, under which remark, and who blocked whom. */
export class Contacts {
  private readonly remarks = new Map<string, Map<string, string>>()
  private readonly blocked = new Map<string, Set<string>>()
  readonly requests: FriendRequest[] = []
  private nextRequestId = 1

  /** Makes both the other's contact. */
  befriend(a: string, b: string) {
    for (const [owner, other] of [
      [a, b],
      [b, a],
    ] as const) {
      const remarks = this.remarks.get(owner) ?? new Map<string, string>()
      if (!remarks.has(other)) remarks.set(other, '')
      this.remarks.set(owner, remarks)
    }
  }

  part(a: string, b: string) {
    this.remarks.get(a)?.delete(b)
    this.remarks.get(b)?.delete(a)
  }

  of(userId: string): string[] {
    return [...(this.remarks.get(userId)?.keys() ?? [])]
  }

  areFriends(a: string, b: string): boolean {
    return this.remarks.get(a)?.has(b) ?? false
  }

  remark(owner: string, other: string): string {
    return this.remarks.get(owner)?.get(other) ?? ''
  }

  setRemark(owner: string, other: string, remark: string) {
    this.remarks.get(owner)?.set(other, remark)
  }

  block(owner: string, other: string) {
    this.blocked.set(owner, (this.blocked.get(owner) ?? new Set()).add(other))
  }

  unblock(owner: string, other: string) {
    this.blocked.get(owner)?.delete(other)
  }

  blockedBy(owner: string): string[] {
    return [...(this.blocked.get(owner) ?? [])]
  }

  hasBlocked(owner: string, other: string): boolean {
    return this.blocked.get(owner)?.has(other) ?? false
  }

  request(asked: Pick<FriendRequest, 'fromId' | 'toId' | 'message' | 'sourceGroupId'>) {
    const request: FriendRequest = {
      ...asked,
      id: this.nextRequestId++,
      status: 'pending',
      createdAt: new Date(),
    }
    this.requests.push(request)
    return request
  }
}
