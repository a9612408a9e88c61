import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import {
  addMessageEmoji,
  canAddMessageEmoji,
  messageEmojiFeedback,
} from '@/domain/stickers/messageEmoji'
import AddEmojiIcon from '~icons/ic/outline-add-reaction'
import type { MessageAction } from '../MessageAction'
import { conversationOf } from '../placeParts'

/** Makes the picture or emoji one of the user's favourite emojis. */
export const addEmoji: MessageAction = {
  icon: <AddEmojiIcon />,
  label: () => localized({ zhCN: '添加到表情', zhTW: '加入表情', en: 'Add emoji' }),
  isOffered: canAddMessageEmoji,
  run: async (message, place) => {
    const guard = conversationOf(place).captureChat()
    const addition = await addMessageEmoji(place.container, message, guard)
    if (!guard.stale) AppSnackBar.show(messageEmojiFeedback(addition))
  },
}
