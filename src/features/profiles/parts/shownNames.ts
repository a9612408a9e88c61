import { fill, localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { publicDisplayName } from '@/core/utils/publicIdentity'

/** What pages call those whose name is missing, or is in truth an id of the server's own. */
export const userName = (name?: string) => publicDisplayName(name, text('user'))

export const groupName = (name?: string) => name?.trim() || localized(texts.group)

/** Within a sentence. */
export const thisGroupName = (name?: string) => name?.trim() || localized(texts.thisGroup)

export const membersText = (count: number) => fill(localized(texts.members), { count })

const texts = {
  group: { zhCN: '群组', zhTW: '群組', en: 'Group' },
  thisGroup: { zhCN: '该群组', zhTW: '該群組', en: 'this group' },
  members: { zhCN: '{count} 位成员', zhTW: '{count} 位成員', en: '{count} {count:member|members}' },
} satisfies Record<string, Texts>
