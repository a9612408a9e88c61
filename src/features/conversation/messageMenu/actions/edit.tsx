import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { text } from '@/core/i18n/text'
import EditIcon from '~icons/ic/round-edit'
import type { MessageAction } from '../MessageAction'
import { canEditChatMessage } from '../messageRules'
import { composerOf } from '../placeParts'

export const edit: MessageAction = {
  icon: <EditIcon />,
  label: () => text('edit'),
  isOffered: (message, { now }) => canEditChatMessage(message, now),
  run: (message, place) => {
    if (canEditChatMessage(message, Date.now())) composerOf(place).edit(message)
    else AppSnackBar.show(text('edit_time_limit_exceeded'))
  },
}
