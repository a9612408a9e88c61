import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'
import type { MessageBubbleProps } from '../MessageBubble'

type Props = Pick<MessageBubbleProps, 'message' | 'isGroup' | 'canOpenProfile'>

/** Undefined where the members are protected. */
export function useOpenSenderProfile(props: Props): (() => void) | undefined {
  const router = useRouter()
  const { message, isGroup, canOpenProfile } = props
  if (!canOpenProfile) return undefined
  const { senderId: userId, senderName: name, senderAvatar: avatar, chatId } = message
  const query = { name, avatar, chat_id: isGroup ? chatId : undefined }
  return () => void router.push(locationFor('userProfile', { userId }, query))
}
