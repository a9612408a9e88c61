import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { knownTranscript, showVoiceTextProvider } from './showVoiceTextProvider'
import styles from './VoiceText.module.css'

interface Props {
  message: MessageItem
}

/** Opens and closes what is said in a voice message, as text. */
export function VoiceTextButton({ message }: Props) {
  useLanguage()
  const provider = showVoiceTextProvider({ chatId: message.chatId, id: message.id })
  const voiceText = useNotifier(provider)
  const { isShown, status } = useWatch(provider)
  const labels = {
    idle: localized(isShown ? hide : toText),
    transcribing: text('cancel'),
    failed: text('retry'),
  }
  const toggle = () => {
    GlobalHaptics.selection()
    if (isShown && status !== 'failed') voiceText.hide()
    else voiceText.show(message)
  }
  return (
    <button type="button" className={styles.button} aria-expanded={isShown} onClick={toggle}>
      {labels[status]}
    </button>
  )
}

export function VoiceText({ message }: Props) {
  useLanguage()
  const provider = showVoiceTextProvider({ chatId: message.chatId, id: message.id })
  const { isShown, status, text: written } = useWatch(provider)
  if (!isShown) return null
  const texts = {
    idle: written || knownTranscript(message) || localized(none),
    transcribing: localized(transcribing),
    failed: localized(failed),
  }
  return (
    <p className={styles.text} role="status">
      {texts[status]}
    </p>
  )
}

const toText = { zhCN: '转文字', zhTW: '轉文字', en: 'Text' }
const hide = { zhCN: '收起', zhTW: '收起', en: 'Hide' }
const none = { zhCN: '暂未生成文字', zhTW: '暫未生成文字', en: 'No transcript yet' }
const transcribing = { zhCN: '正在识别…', zhTW: '正在識別…', en: 'Transcribing voice...' }
const failed = {
  zhCN: '转文字失败，请稍后重试',
  zhTW: '轉文字失敗，請稍後重試',
  en: 'Transcription failed. Please try again.',
}
