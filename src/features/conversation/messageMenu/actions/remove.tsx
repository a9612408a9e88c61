import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import DeleteIcon from '~icons/ic/outline-delete'
import { burstIntoShards } from '../burstIntoShards'
import type { MessageAction } from '../MessageAction'
import { messagesOf } from '../placeParts'

export const remove: MessageAction = {
  icon: <DeleteIcon />,
  label: () => text('delete'),
  confirm: () => localized({ zhCN: '确认删除', zhTW: '確認刪除', en: 'Confirm' }),
  isOffered: () => true,
  run: async (message, place) => {
    GlobalHaptics.medium()
    burstIntoShards()
    await messagesOf(place).deleteMessage(message.id, { syncServer: true })
  },
}
