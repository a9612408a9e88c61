import { useEffect } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { useBackGuard, useIsOnTop } from '@/shared/router/page'
import { useConversation } from '../../ConversationScope'
import styles from './HoldToTalkButton.module.css'
import { holdToTalkProvider } from './holdToTalkProvider'
import { useHold } from './useHold'
import { VoiceDraftBar } from './VoiceDraftBar'
import { VoiceRecordOverlay } from './VoiceRecordOverlay'

/** Records while it is held, or from one click to the next. */
export function HoldToTalkButton() {
  useLanguage()
  const { chatId } = useConversation()
  const talk = useNotifier(holdToTalkProvider(chatId))
  const { release, isLocked = false, draft } = useWatch(holdToTalkProvider(chatId))
  const hold = useHold(talk)
  const isOnTop = useIsOnTop()
  useEffect(() => {
    if (!isOnTop) talk.interrupt()
  }, [talk, isOnTop])
  useBackGuard(() => {
    const isSpeaking = release !== undefined
    if (isSpeaking) talk.interrupt()
    return isSpeaking
  })
  if (draft) {
    return (
      <VoiceDraftBar
        hasFailed={draft === 'failed'}
        onCancel={() => talk.endDraft({ sendsAudio: false })}
        onSendAudio={() => talk.endDraft({ sendsAudio: true })}
      />
    )
  }
  return (
    <>
      <button type="button" className={release ? styles.active : styles.button} {...hold}>
        {localized(isLocked ? tapToSend : holdToTalk)}
      </button>
      {release && (
        <VoiceRecordOverlay
          release={release}
          isLocked={isLocked}
          onEnd={(chosen) => talk.lift(chosen)}
        />
      )}
    </>
  )
}

const holdToTalk = { zhCN: '按住说话', zhTW: '按住說話', en: 'Hold to talk' }
const tapToSend = { zhCN: '点击发送', zhTW: '點按傳送', en: 'Tap to send' }
