import type { MessageItem } from '@/domain/messages/MessageItem'
import { useMediaActions } from './actions/useMediaActions'
import { MoreButton } from './MoreButton'
import { SaveButton } from './SaveButton'
import { savedMediaOf } from './saving/savedMediaOf'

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
