import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import RecallIcon from '~icons/ic/round-undo'
import type { MessageAction } from '../MessageAction'
import { canRecall } from '../messageRules'
import { conversationOf, messagesOf, refreshPins } from '../placeParts'

export const recall: MessageAction = {
  icon: <RecallIcon />,
  label: () => text('revoke'),
  isOffered: canRecall,
  run: async (message, place) => {
    GlobalHaptics.medium()
    const guard = conversationOf(place).captureChat()
    const isRecalled = await messagesOf(place).revokeMessage(message.id)
    if (guard.stale) return
    if (isRecalled) refreshPins(message, place)
    else AppSnackBar.error(localized(recallFailed))
  },
}

const recallFailed = { zhCN: '撤回失败', zhTW: '撤回失敗', en: 'Failed to revoke message' }
