import { randomUUID } from 'node:crypto'
import type { User } from './Users'

export interface Device {
  id: string
  type: string
  name: string
}

export interface Session {
  userId: string
  device: Device
  createdAt: Date
  lastActive: Date
  /** How pushes reach the device: a token for each way, such as `fcm`. */
  pushTokens: Map<string, string>
  /** Ordinary messages take the way over Getui alone. */
  isGetuiOnly: boolean
}

interface Token {
  session: Session
  isExpired: boolean
  /** Nobody gets a second token for it. */
  isExchanged?: true
}

/** Signed-in devices and their tokens. An expired token can be exchanged for a new one, once. */
export class Sessions {
  private readonly tokens = new Map<string, Token>()

  /** Signs the device in; whatever session it had with this user ends. */
  start(user: User, device: Device): string {
    this.end((session) => session.userId === user.uuid && session.device.id === device.id)
    const now = new Date()
    user.knownDevices.add(device.id)
    return this.issue({
      userId: user.uuid,
      device,
      createdAt: now,
      lastActive: now,
      pushTokens: new Map(),
      isGetuiOnly: false,
    })
  }

  /** The session of a token that is still good. */
  withToken(token: string): Session | undefined {
    const found = this.tokens.get(token)
    return found && !found.isExpired ? found.session : undefined
  }

  /** Whose token it is, also when it has expired. */
  ownerOf(token: string): string | undefined {
    return this.tokens.get(token)?.session.userId
  }

  /** Gives a new token for an old one, which then no longer opens anything. */
  refresh(token: string): string | undefined {
    const old = this.tokens.get(token)
    if (!old || old.isExchanged) return undefined
    old.isExpired = true
    old.isExchanged = true
    return this.issue(old.session)
  }

  expireTokens(userId: string) {
    for (const token of this.tokens.values()) {
      if (token.session.userId === userId) token.isExpired = true
    }
  }

  end(isMeant: (session: Session) => boolean) {
    for (const [token, { session }] of this.tokens) {
      if (isMeant(session)) this.tokens.delete(token)
    }
  }

  ofUser(userId: string): Session[] {
    const sessions = new Set([...this.tokens.values()].map((token) => token.session))
    return [...sessions].filter((session) => session.userId === userId)
  }

  private issue(session: Session): string {
    const token = `${randomUUID()}.${randomUUID()}`
    this.tokens.set(token, { session, isExpired: false })
    return token
  }
}
