import { localized, type Texts } from '@/core/i18n/localized'
import type { ChatFolder } from './ChatFolder'

const names: Readonly<Record<string, Texts>> = {
  all: { zhCN: '全部', zhTW: '全部', en: 'All' },
  contacts: { zhCN: '联系人', zhTW: '聯絡人', en: 'Contacts' },
  groups: { zhCN: '群组', zhTW: '群組', en: 'Groups' },
  channels: { zhCN: '频道', zhTW: '頻道', en: 'Channels' },
}

/** The name of a built-in folder in the user's language; another one has only its own. */
export function folderName({ id, name }: Pick<ChatFolder, 'id' | 'name'>): string {
  const texts = names[id]
  return texts ? localized(texts) : name
}

export function createDefaultFolders(): ChatFolder[] {
  const rules: Pick<ChatFolder, 'id' | 'includeTypes'>[] = [
    { id: 'all' },
    { id: 'contacts', includeTypes: ['private'] },
    { id: 'groups', includeTypes: ['group'] },
    { id: 'channels', includeTypes: ['channel'] },
  ]
  return rules.map((rule, order) => ({
    ...rule,
    name: folderName({ id: rule.id, name: rule.id }),
    showUnreadOnly: false,
    isDefault: rule.id === 'all',
    order,
  }))
}
