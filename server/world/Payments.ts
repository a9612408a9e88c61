import type { Wallets } from './Wallets'

export interface RedPacket {
  readonly id: string
  readonly senderId: string
  readonly chatId: string
  readonly type: 'normal' | 'lucky'
  readonly message: string
  readonly totalAmount: number
  /** Cents for whoever comes next, in this order. */
  readonly shares: readonly number[]
  /** What each person got. */
  readonly claims: Map<string, number>
  readonly createdAt: Date
  expiresAt: Date
  isRefunded: boolean
}

export interface Transfer {
  readonly id: string
  readonly senderId: string
  readonly receiverId: string
  readonly chatId: string
  readonly amount: number
  readonly remark: string | undefined
  status: 'pending' | 'accepted' | 'rejected' | 'expired'
  readonly createdAt: Date
  expiresAt: Date
}

/** Money on its way between people. */
export class Payments {
  readonly redPackets = new Map<string, RedPacket>()
  readonly transfers = new Map<string, Transfer>()

  constructor(private readonly wallets: Wallets) {}

  /** After a day nobody can take it any more, and the sender has the rest back. */
  returnExpired() {
    const isLate = ({ expiresAt }: { expiresAt: Date }) => expiresAt.getTime() <= Date.now()
    for (const packet of this.redPackets.values()) {
      const rest = sharesLeft(packet)
      if (packet.isRefunded || rest.length === 0 || !isLate(packet)) continue
      packet.isRefunded = true
      const amount = rest.reduce((sum, share) => sum + share, 0)
      this.wallets.credit(packet.senderId, amount, { type: 'refund' })
    }
    for (const transfer of this.transfers.values()) {
      if (transfer.status !== 'pending' || !isLate(transfer)) continue
      transfer.status = 'expired'
      this.wallets.credit(transfer.senderId, transfer.amount, { type: 'refund' })
    }
  }
}

export const sharesLeft = ({ shares, claims }: RedPacket) => shares.slice(claims.size)

/** Shares an amount out: equally, or by chance. Everybody gets a cent at least, and nothing is left. */
export function shareOut(amount: number, count: number, type: RedPacket['type']): number[] {
  const shares: number[] = []
  let left = amount
  for (let people = count; people > 1; people--) {
    const equal = Math.floor(left / people)
    const most = Math.min(equal * 2, left - people + 1)
    const share = type === 'lucky' ? 1 + Math.floor(Math.random() * most) : equal
    shares.push(Math.min(Math.max(1, share), left - people + 1))
    left -= shares.at(-1)!
  }
  return [...shares, left]
}
