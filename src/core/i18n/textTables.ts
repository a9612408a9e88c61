import { preferences } from '@/platform/preferences'
import type { AppLanguage } from './AppLanguage'
import type { TextKey } from './texts'

type Field = AppLanguage['field']
type TextTable = Readonly<Record<string, string>>

const imports: Record<Field, () => Promise<{ default: TextTable }>> = {
  zhCN: () => import('texts:zhCN'),
  zhTW: () => import('texts:zhTW'),
  en: () => import('texts:en'),
}

const loaded: Partial<Record<Field, TextTable>> = {}

/** A language's texts have to be there before it is shown. Fails when they cannot be had. */
export async function loadTexts({ field }: AppLanguage): Promise<void> {
  loaded[field] ??= await fetchTable(field)
}

/** The key itself stands in for a text that the device's copy, made by an older client, lacks. */
export function textIn({ field }: AppLanguage, key: TextKey): string {
  return loaded[field]?.[key] ?? key
}

/** Where the network fails, the device's copy of the last time serves. */
async function fetchTable(field: Field): Promise<TextTable> {
  const copy = `texts_${field}`
  try {
    const { default: table } = await imports[field]()
    void preferences.set(copy, JSON.stringify(table)).catch(() => {})
    return table
  } catch (error) {
    const kept = await preferences.text(copy)
    if (!kept) throw error
    return JSON.parse(kept)
  }
}
