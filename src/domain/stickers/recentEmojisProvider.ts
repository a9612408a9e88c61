import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { recentEmojisKey } from '@/domain/storage/recentEmojisKey'
import { preferences } from '@/platform/preferences'

const MOST = 30

/** What the user has picked lately, the last one first. It stays on this device, until sign-out. */
export class RecentEmojisNotifier extends Notifier<readonly string[]> {
  private readonly key: string
  private readonly loaded: Promise<void>

  constructor(account: string) {
    super([])
    this.key = recentEmojisKey(account)
    this.loaded = this.load()
  }

  async add(emoji: string): Promise<void> {
    await this.loaded
    if (!this.mounted) return
    const others = this.state.filter((other) => other !== emoji)
    this.publish([emoji, ...others].slice(0, MOST))
    await preferences.set(this.key, this.state)
  }

  private async load(): Promise<void> {
    this.publish((await preferences.texts(this.key)) ?? [])
  }
}

export const recentEmojisProvider = notifierProvider(
  (ref) => new RecentEmojisNotifier(ref.watch(accountProvider)),
)
