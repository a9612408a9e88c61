import { parseJson } from '@/core/utils/json'
import type { Preferences } from '@/platform/preferences'
import { PendingHotUpdateInstall } from './PendingHotUpdateInstall'

const KEY = 'hot_update_pending_install_v1'
const KEPT_FOR_MS = 7 * 24 * 60 * 60_000
/** The clock may have been set back a little since. */
const CLOCK_TOLERANCE_MS = 5 * 60_000

/** Remembers over a restart that an update was handed over to the system. */
export class HotUpdateInstallTracker {
  constructor(private readonly store: Pick<Preferences, 'text' | 'set' | 'remove'>) {}

  async markInstallStarted(install: PendingHotUpdateInstall): Promise<void> {
    await this.store.set(KEY, JSON.stringify(PendingHotUpdateInstall.toJson(install)))
  }

  /** What is too old or cannot be read is forgotten. */
  async loadPendingInstall(): Promise<PendingHotUpdateInstall | undefined> {
    const text = await this.store.text(KEY)
    if (text === undefined) return undefined
    const install = read(text)
    const age = install ? Date.now() - install.createdAt.getTime() : Number.NaN
    if (age >= -CLOCK_TOLERANCE_MS && age <= KEPT_FOR_MS) return install
    await this.clearPendingInstall()
    return undefined
  }

  async clearPendingInstall(): Promise<void> {
    await this.store.remove(KEY)
  }
}

function read(text: string): PendingHotUpdateInstall | undefined {
  try {
    return PendingHotUpdateInstall.fromJson(parseJson(text))
  } catch {
    return undefined
  }
}
