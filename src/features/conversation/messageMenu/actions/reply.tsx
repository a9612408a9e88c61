import { localized } from '@/core/i18n/localized'
import ReplyIcon from '~icons/ic/round-reply'
import type { MessageAction } from '../MessageAction'
import { isOnServer } from '../messageRules'
import { composerOf } from '../placeParts'

export const reply: MessageAction = {
  icon: <ReplyIcon />,
  label: () => localized({ zhCN: '引用', zhTW: '引用', en: 'Reply' }),
  isOffered: (message) => !message.burnAfterRead && isOnServer(message),
  run: (message, place) => composerOf(place).reply(message),
}
