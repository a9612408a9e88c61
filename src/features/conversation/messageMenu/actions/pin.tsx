import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { isUnsent } from '@/domain/messages/MessageItem'
import PinIcon from '~icons/ic/outline-push-pin'
import { displayServerMessage } from '../../displayServerMessage'
import type { MessageAction } from '../MessageAction'
import { conversationOf, pinsOf } from '../placeParts'

/** For everybody in the conversation. */
export const pin: MessageAction = {
  icon: <PinIcon />,
  label: () => text('pin'),
  isOffered: (message, { mayPin }) => mayPin && !message.burnAfterRead && !isUnsent(message),
  run: async ({ id }, place) => {
    const guard = conversationOf(place).captureChat()
    const { code, message } = await pinsOf(place).pin(id)
    if (guard.stale) return
    if (code === 0) AppSnackBar.show(localized(pinned))
    else AppSnackBar.show(displayServerMessage(message, pinFailed))
  },
}

const pinned = { zhCN: '消息已置顶', zhTW: '訊息已置頂', en: 'Message pinned' }
const pinFailed = { zhCN: '置顶失败', zhTW: '置頂失敗', en: 'Failed to pin message' }
