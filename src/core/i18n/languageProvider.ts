import { Notifier } from '@/core/container/Notifier'
import { notifierProvider } from '@/core/container/provider'
import { useWatch } from '@/core/container/react'
import { setDocumentLanguage } from '@/platform/display'
import { preferences } from '@/platform/preferences'
import { AppLanguage, languageFromCode } from './AppLanguage'
import { setCurrentLanguage } from './localized'

const KEY = 'app_language'

export class LanguageNotifier extends Notifier<AppLanguage> {
  /** Settles when the stored choice counts. */
  readonly loaded: Promise<void>

  constructor() {
    super(AppLanguage.zhCN)
    setCurrentLanguage(this.state)
    this.loaded = this.load()
  }

  async setLanguage(language: AppLanguage): Promise<void> {
    this.use(language)
    await preferences.set(KEY, language.code)
  }

  private async load(): Promise<void> {
    const before = this.state
    const code = await preferences.text(KEY)
    // The user may have chosen meanwhile.
    if (this.state === before) this.use(languageFromCode(code))
  }

  private use(language: AppLanguage): void {
    setCurrentLanguage(language)
    setDocumentLanguage(language.locale)
    this.publish(language)
  }
}

export const languageProvider = notifierProvider(() => new LanguageNotifier())

/** Draws the view anew when the user chooses another language. */
export function useLanguage(): AppLanguage {
  return useWatch(languageProvider)
}
