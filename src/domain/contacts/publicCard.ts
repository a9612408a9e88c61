import { localized } from '@/core/i18n/localized'
import type { ContactCardInfo } from '@/domain/chatService/models/ContactCardInfo'
import type { ContactItem } from './ContactItem'

/** What others may learn of a contact: never what the user alone calls them. */
export const publicCard = (contact: ContactItem): ContactCardInfo => ({
  userId: contact.stableKey,
  nickname: contact.nickname?.trim() || contact.username?.trim() || localized(somebody),
  username: contact.username,
  avatar: contact.avatar,
  nicknameColor: contact.nicknameColor,
  emojiAvatar: contact.emojiAvatar,
  premiumType: contact.premiumType,
})

const somebody = { zhCN: '联系人', zhTW: '聯絡人', en: 'Contact' }
