import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { preferences } from '@/platform/preferences'

const KEY = 'recent_emojis'
const MOST = 30

/** What the user has picked lately, the last one first. */
export class RecentEmojisNotifier extends Notifier<readonly string[]> {
  private readonly loaded: Promise<void>

  constructor() {
    super([])
    this.loaded = this.load()
  }

  async add(emoji: string): Promise<void> {
    await this.loaded
    if (!this.mounted) return
    const others = this.state.filter((other) => other !== emoji)
    this.publish([emoji, ...others].slice(0, MOST))
    await preferences.set(KEY, this.state)
  }

  private async load(): Promise<void> {
    this.publish((await preferences.texts(KEY)) ?? [])
  }
}

export const recentEmojisProvider = notifierProvider((ref) => {
  ref.watch(accountProvider)
  return new RecentEmojisNotifier()
})
