import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react'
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
  const button = useRef<HTMLButtonElement>(null)
  const bar = useRef<HTMLDivElement>(null)
  useKeptFocus(draft ? bar : button, release === undefined)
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
        ref={bar}
        hasFailed={draft === 'failed'}
        onCancel={() => talk.endDraft({ sendsAudio: false })}
        onSendAudio={() => talk.endDraft({ sendsAudio: true })}
      />
    )
  }
  return (
    <>
      <button
        ref={button}
        type="button"
        className={release ? styles.active : styles.button}
        {...hold}
      >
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

/** What the user has pressed goes with its panel or bar: the focus comes to what stands here now. */
function useKeptFocus(place: RefObject<HTMLElement | null>, isPanelGone: boolean): void {
  useLayoutEffect(() => {
    if (isPanelGone && document.activeElement === document.body) place.current?.focus()
  }, [place, isPanelGone])
}

const holdToTalk = { zhCN: '按住说话', zhTW: '按住說話', en: 'Hold to talk' }
const tapToSend = { zhCN: '点击发送', zhTW: '點按傳送', en: 'Tap to send' }
