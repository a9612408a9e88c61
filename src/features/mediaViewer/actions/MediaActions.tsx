import type { MessageItem } from '@/domain/messages/MessageItem'
import { savedMediaOf } from '../saving/savedMediaOf'
import { MoreButton } from './MoreButton'
import { SaveButton } from './SaveButton'
import { useMediaActions } from './useMediaActions'

/** What can be done with the picture or video that is shown. */
export function MediaActions({ message }: { message: MessageItem }) {
  const openMenu = useMediaActions(message)
  return (
    <>
      <SaveButton {...savedMediaOf(message)} />
      {openMenu && <MoreButton onClick={openMenu} />}
    </>
  )
}
