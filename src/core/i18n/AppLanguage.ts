export interface AppLanguage {
  readonly code: 'zh_CN' | 'zh_TW' | 'en'
  /** The language's own name. */
  readonly displayName: string
  /** For `Intl` and the document. */
  readonly locale: string
  readonly field: 'zhCN' | 'zhTW' | 'en'
}

export const AppLanguage = {
  zhCN: { code: 'zh_CN', displayName: '简体中文', locale: 'zh-CN', field: 'zhCN' },
  zhTW: { code: 'zh_TW', displayName: '繁體中文', locale: 'zh-TW', field: 'zhTW' },
  en: { code: 'en', displayName: 'English', locale: 'en-US', field: 'en' },
} as const satisfies Record<AppLanguage['field'], AppLanguage>

export const appLanguages: readonly AppLanguage[] = Object.values(AppLanguage)

export function languageFromCode(code: string | undefined): AppLanguage {
  return appLanguages.find((language) => language.code === code) ?? AppLanguage.zhCN
}
