import { text } from '@/core/i18n/text'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import ForwardIcon from '~icons/ic/round-shortcut'
import { forwardMessages } from '../../selection/forwardMessages'
import type { MessageAction } from '../MessageAction'
import { canBePassedOn } from '../messageRules'

export const forward: MessageAction = {
  icon: <ForwardIcon />,
  label: () => text('forward'),
  isOffered: canBePassedOn,
  run: async (message, { chatId, container }) => {
    GlobalHaptics.selection()
    await forwardMessages(container, chatId, [message])
  },
}
