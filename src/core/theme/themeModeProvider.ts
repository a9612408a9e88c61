import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { preferences } from '@/platform/preferences'

const MODES = ['system', 'light', 'dark'] as const
const KEY = 'theme_mode'

export type ThemeMode = (typeof MODES)[number]

export class ThemeModeNotifier extends Notifier<ThemeMode> {
  /** Settles when the stored choice counts. */
  readonly loaded: Promise<void>

  constructor() {
    super('system')
    this.loaded = this.load()
  }

  async setThemeMode(mode: ThemeMode): Promise<void> {
    this.publish(mode)
    await preferences.set(KEY, mode)
  }

  private async load(): Promise<void> {
    const stored = await preferences.text(KEY)
    // The user may have chosen meanwhile.
    if (this.state === 'system') this.publish(MODES.find((mode) => mode === stored) ?? 'system')
  }
}

export const themeModeProvider = notifierProvider(() => new ThemeModeNotifier())
