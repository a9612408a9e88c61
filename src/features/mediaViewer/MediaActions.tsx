import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { IconButton } from '@/shared/widgets/IconButton'
import MoreIcon from '~icons/ic/round-more-horiz'
import { useMediaActions } from './actions/useMediaActions'
import { SaveButton } from './SaveButton'
import { savedMediaOf } from './saving/savedMediaOf'

/** What can be done with the picture or video that is shown. */
export function MediaActions({ message }: { message: MessageItem }) {
  useLanguage()
  const openMenu = useMediaActions(message)
  return (
    <>
      <SaveButton {...savedMediaOf(message)} />
      {openMenu && (
        <IconButton
          icon={<MoreIcon />}
          label={text('more')}
          aria-haspopup="dialog"
          onClick={openMenu}
        />
      )}
    </>
  )
}
