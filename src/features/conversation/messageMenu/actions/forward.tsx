import { text } from '@/core/i18n/text'
import { hapticTick } from '@/platform/haptics'
import ForwardIcon from '~icons/ic/round-shortcut'
import { forwardMessages } from '../../selection/forwardMessages'
import type { MessageAction } from '../MessageAction'
import { isOnServer } from '../messageRules'

export const forward: MessageAction = {
  icon: <ForwardIcon />,
  label: () => text('forward'),
  isOffered: (message) => !message.burnAfterRead && isOnServer(message),
  run: async (message, { chatId, container }) => {
    hapticTick('selection')
    await forwardMessages(container, chatId, [message])
  },
}
