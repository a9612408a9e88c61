import { localized, type Texts } from '@/core/i18n/localized'

/** What a value is called elsewhere: older versions stored its label, and the server has words of its own. */
type Names = Readonly<Record<string, readonly string[]>>

/** Gives a value its own name; one that nobody knows stays as it is. */
const namedBy = (names: Names) => (text: string) => {
  const name = text.trim()
  const isMeant = ([value, others]: [string, readonly string[]]) =>
    value === name || others.includes(name)
  return Object.entries(names).find(isMeant)?.[0] ?? name
}

export const normalizePrivacyVisibility = namedBy({
  everyone: ['Everyone', 'Everybody', '所有人'],
  contacts: ['Contacts', 'My Contacts', '联系人', '聯絡人'],
  nobody: ['Nobody', '无', '無'],
})

export const normalizeAutoDeleteValue = namedBy({
  '1_month': ['1 month', '1 个月', '1 個月'],
  '3_months': ['3 months', '3 个月', '3 個月'],
  '6_months': ['6 months', '6 个月', '6 個月'],
  '12_months': ['12 months', '12 个月', '12 個月'],
})

export const privacyVisibilities = ['everyone', 'contacts', 'nobody'] as const

const labels: Partial<Record<string, Texts>> = {
  everyone: { zhCN: '所有人', zhTW: '所有人', en: 'Everybody' },
  contacts: { zhCN: '联系人', zhTW: '聯絡人', en: 'My Contacts' },
  nobody: { zhCN: '无', zhTW: '無', en: 'Nobody' },
}

export function privacyVisibilityLabel(visibility: string): string {
  const texts = labels[normalizePrivacyVisibility(visibility)]
  return texts ? localized(texts) : visibility
}

/** The server knows them by their simplified Chinese labels, whatever the user reads. */
export function privacyVisibilityServerValue(visibility: string): string {
  return labels[normalizePrivacyVisibility(visibility)]?.zhCN ?? visibility
}
