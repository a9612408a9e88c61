import type { ApiClient } from '@/domain/api/ApiClient'
import { type PushAddress, PushToken } from './PushToken'

/** How the server reaches this phone: one token for each way, and one of them is its first choice. */
export class PushTokens {
  private readonly byChannel = new Map<string, PushToken>()

  constructor(private readonly api: Pick<ApiClient, 'post' | 'hasToken'>) {}

  get primary(): PushToken | undefined {
    return [...this.byChannel.values()].find(({ address }) => !address.secondary)
  }

  /** Takes the place of the token that came on this way before, or of the first choice before. */
  async take(address: PushAddress): Promise<void> {
    const { token, channel, secondary } = address
    const known = this.byChannel.get(channel)
    if (known?.address.token === token && known.address.secondary === secondary) return known.sync()
    const outdated = [known, secondary ? undefined : this.primary]
    const next = new PushToken(this.api, address)
    for (const old of outdated) if (old) this.byChannel.delete(old.address.channel)
    this.byChannel.set(channel, next)
    await Promise.all(outdated.map((old) => old?.drop()))
    await next.sync()
  }

  /** After a while the server is told again; it also hears what it has missed. */
  async syncAll(): Promise<void> {
    await Promise.all([...this.byChannel.values()].map((token) => token.sync()))
  }

  async drop(channel: string): Promise<void> {
    const token = this.byChannel.get(channel)
    this.byChannel.delete(channel)
    await token?.drop()
  }

  async dropAll(): Promise<void> {
    await Promise.all([...this.byChannel.keys()].map((channel) => this.drop(channel)))
  }
}
