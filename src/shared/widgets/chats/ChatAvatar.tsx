import type { ChatItem } from '@/domain/chats/ChatItem'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'

/** The picture of a conversation; a person has the same colours wherever they are shown. */
export function ChatAvatar({ chat, size = 48 }: { chat: ChatItem; size?: number }) {
  const { id, name, avatar, peerUuid, premiumType } = chat
  return (
    <AvatarWidget
      name={name}
      avatarUrl={avatar}
      userId={peerUuid || id}
      size={size}
      premiumType={premiumType}
    />
  )
}
