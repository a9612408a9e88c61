import { text } from '@/core/i18n/text'
import SelectIcon from '~icons/ic/round-checklist'
import { selectionProvider } from '../../selection/selectionProvider'
import type { MessageAction } from '../MessageAction'
import { composerOf } from '../placeParts'

/** Begins to select several messages, this one first. */
export const select: MessageAction = {
  icon: <SelectIcon />,
  label: () => text('select_action'),
  isOffered: () => true,
  run: ({ id }, place) => {
    composerOf(place).dismissKeyboardAndEmoji()
    place.container.notifier(selectionProvider(place.chatId)).toggle(id)
  },
}
