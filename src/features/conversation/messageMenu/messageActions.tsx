import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { copyText } from '@/platform/clipboard'
import { hapticTick } from '@/platform/haptics'
import CopyIcon from '~icons/ic/outline-content-copy'
import DeleteIcon from '~icons/ic/outline-delete'
import EditIcon from '~icons/ic/outline-edit'
import ReplyIcon from '~icons/ic/outline-reply'
import TextIcon from '~icons/ic/outline-subject'
import RecallIcon from '~icons/ic/outline-undo'
import { pinnedMessagesProvider } from '../banners/pinnedMessagesProvider'
import { canTranscribeVoice } from '../bubbles/voice/canTranscribeVoice'
import { showVoiceTextProvider } from '../bubbles/voice/showVoiceTextProvider'
import { composerProvider } from '../composer/composerProvider'
import { conversationProvider } from '../conversationProvider'
import type { MessageAction, MessagePlace } from './MessageAction'
import { canEditChatMessage, canRecall, copiedText } from './messageRules'

const copy: MessageAction = {
  icon: <CopyIcon />,
  label: () => text('copy'),
  isOffered: (message) => copiedText(message) !== undefined,
  run: async (message, place) => {
    const guard = conversationOf(place).captureChat()
    const isCopied = await copyText(copiedText(message) ?? '')
    if (guard.stale) return
    if (isCopied) hapticTick('light')
    else AppSnackBar.show(localized(copyFailed))
  },
}

const reply: MessageAction = {
  icon: <ReplyIcon />,
  label: () => localized({ zhCN: '引用', zhTW: '引用', en: 'Reply' }),
  isOffered: ({ burnAfterRead }) => !burnAfterRead,
  run: (message, place) => composerOf(place).reply(message),
}

const transcribe: MessageAction = {
  icon: <TextIcon />,
  label: () => localized({ zhCN: '转文字', zhTW: '轉文字', en: 'Transcribe' }),
  isOffered: canTranscribeVoice,
  run: (message, { chatId, container }) =>
    container.notifier(showVoiceTextProvider({ chatId, id: message.id })).show(message),
}

const edit: MessageAction = {
  icon: <EditIcon />,
  label: () => text('edit'),
  isOffered: (message, { now }) => canEditChatMessage(message, now),
  run: (message, place) => {
    if (canEditChatMessage(message, Date.now())) composerOf(place).edit(message)
    else AppSnackBar.show(text('edit_time_limit_exceeded'))
  },
}

const recall: MessageAction = {
  icon: <RecallIcon />,
  label: () => text('revoke'),
  isOffered: canRecall,
  run: async (message, place) => {
    hapticTick('medium')
    const guard = conversationOf(place).captureChat()
    const isRecalled = await messagesOf(place).revokeMessage(message.id)
    if (guard.stale) return
    if (isRecalled) refreshPins(message, place)
    else AppSnackBar.error(localized(recallFailed))
  },
}

const remove: MessageAction = {
  icon: <DeleteIcon />,
  label: () => text('delete'),
  confirm: () => localized({ zhCN: '确认删除', zhTW: '確認刪除', en: 'Confirm' }),
  isOffered: () => true,
  run: async (message, place) => {
    hapticTick('medium')
    const guard = conversationOf(place).captureChat()
    await messagesOf(place).deleteMessage(message.id, { syncServer: true })
    if (!guard.stale) refreshPins(message, place)
  },
}

/** What can be done with a message, in the order of its menu. */
export const messageActions = { copy, reply, transcribe, edit, recall, remove }

const conversationOf = ({ chatId, container }: MessagePlace) =>
  container.notifier(conversationProvider(chatId))

const composerOf = ({ chatId, container }: MessagePlace) =>
  container.notifier(composerProvider(chatId))

const messagesOf = ({ chatId, container }: MessagePlace) =>
  container.notifier(messageListProvider(chatId))

function refreshPins({ id }: MessageItem, { chatId, container }: MessagePlace): void {
  const pins = container.notifier(pinnedMessagesProvider(chatId))
  if (pins.state.some(({ messageId }) => messageId === id)) void pins.load()
}

const copyFailed = {
  zhCN: '复制失败，请重试',
  zhTW: '複製失敗，請重試',
  en: 'Copying failed. Please try again.',
}

const recallFailed = { zhCN: '撤回失败', zhTW: '撤回失敗', en: 'Failed to revoke message' }
