import type { MessageItem } from '@/domain/messages/MessageItem'
import { SaveButton } from './SaveButton'

/** What can be done with the picture or video that is shown. */
export function MediaActions({ message }: { message: MessageItem }) {
  const { type, mediaUrl, thumbnail = '' } = message
  return <SaveButton source={mediaUrl || thumbnail} kind={type === 'video' ? 'video' : 'photo'} />
}
