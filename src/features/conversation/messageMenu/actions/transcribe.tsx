import { localized } from '@/core/i18n/localized'
import TextIcon from '~icons/ic/outline-subject'
import { canTranscribeVoice } from '../../bubbles/voice/canTranscribeVoice'
import { showVoiceTextProvider } from '../../bubbles/voice/showVoiceTextProvider'
import type { MessageAction } from '../MessageAction'

export const transcribe: MessageAction = {
  icon: <TextIcon />,
  label: () => localized({ zhCN: '转文字', zhTW: '轉文字', en: 'Transcribe' }),
  isOffered: canTranscribeVoice,
  run: (message, { chatId, container }) =>
    container.notifier(showVoiceTextProvider({ chatId, id: message.id })).show(message),
}
