import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { hapticTick } from '@/platform/haptics'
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
    hapticTick('medium')
    burstIntoShards()
    await messagesOf(place).deleteMessage(message.id, { syncServer: true })
  },
}
