import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { showConversationTextEditor } from '@/shared/widgets/conversationForm/showConversationTextEditor'

const MAX_LENGTH = 120

/** What the user wants to say to somebody whom they ask for their friendship; undefined when cancelled. */
export function friendVerification(): Promise<string | undefined> {
  return showConversationTextEditor({
    title: localized(texts.title),
    hint: localized(texts.hint),
    initialValue: '',
    cancelLabel: text('cancel'),
    confirmLabel: localized(texts.send),
    maxLength: MAX_LENGTH,
    multiline: true,
  })
}

const texts = {
  title: { zhCN: '好友验证', zhTW: '好友驗證', en: 'Friend request' },
  hint: {
    zhCN: '向对方介绍一下自己（选填）',
    zhTW: '向對方介紹一下自己（選填）',
    en: 'Introduce yourself (optional)',
  },
  send: { zhCN: '发送申请', zhTW: '傳送申請', en: 'Send request' },
} satisfies Record<string, Texts>
