import { localized } from '@/core/i18n/localized'
import { publicDisplayName, publicIdentityValue } from '@/core/utils/publicIdentity'
import type { ChatMember } from '@/domain/chatService/models/ChatMember'

/** As the member is mentioned. */
export const memberName = ({ displayName, username }: ChatMember): string =>
  publicDisplayName(displayName, publicIdentityValue(username) ?? localized(someone))

const someone = { zhCN: '用户', zhTW: '用戶', en: 'User' }
