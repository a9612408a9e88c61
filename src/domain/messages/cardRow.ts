import type { ContactCardInfo } from '@/domain/chatService/models/ContactCardInfo'

/** What a row says that shows somebody's card. */
export const cardRow = (contact: ContactCardInfo) => ({
  type: 'contact' as const,
  content: contact.nickname,
  contactUserId: contact.userId,
  contactName: contact.nickname,
  contactAvatar: contact.avatar,
  contactUsername: contact.username,
  contactNicknameColor: contact.nicknameColor,
  contactEmojiAvatar: contact.emojiAvatar,
  contactPremiumType: contact.premiumType,
})
