import { useEffect, useState } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import type { CallInfo } from '@/domain/calls/CallInfo'
import type { CallServiceState } from '@/domain/calls/CallServiceState'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { hapticTick } from '@/platform/haptics'
import { useBackGuard, useClose } from '@/shared/router/page'
import DeclineIcon from '~icons/ic/round-call-end'
import AnswerIcon from '~icons/ic/round-phone'
import AnswerVideoIcon from '~icons/ic/round-videocam'
import { CallFrame } from './CallFrame'
import styles from './IncomingCallPage.module.css'
import { ring } from './incoming/ring'
import { MobileCallLayout } from './MobileCallLayout'
import { openCallPage } from './openCallPage'
import { VoiceCallAction } from './VoiceCallAction'
import { VoiceCallBackdrop } from './VoiceCallBackdrop'

/**
 * Somebody calls. Goes on to the page of the call when it is answered, and away when it is over. Answers
 * true, unless another page has taken its place.
 */
export function IncomingCallPage({ call }: { call: CallInfo }) {
  const { callId, callType } = call
  const container = useContainer()
  const calls = useNotifier(callServiceProvider)
  const close = useClose<true>()
  const [isAnswering, setIsAnswering] = useState(false)
  const state = useWatch(callServiceProvider, ({ callInfo, state }) =>
    callInfo?.callId === callId ? state : 'idle',
  )
  const isSilent = useWatch(callServiceProvider, ({ isShownBySystem }) => isShownBySystem)
  const isRinging = state === 'incoming' && !isAnswering
  const isAnswered = state === 'connecting' || state === 'connected'
  const isConnecting = isAnswering || isAnswered

  useEffect(() => {
    if (isRinging && !isSilent) return ring(container, callType)
  }, [isRinging, isSilent, container, callType])

  useEffect(() => {
    if (isAnswering || state === 'incoming') return
    // Also when it was answered elsewhere, on the system's call screen for example.
    if (isAnswered) openCallPage(container, 'fade')
    close(true)
  }, [isAnswering, isAnswered, state, container, close])

  const answer = async () => {
    hapticTick('medium')
    setIsAnswering(true)
    try {
      if (!(await calls.acceptCall())) tellFailure(calls.state)
    } finally {
      setIsAnswering(false)
    }
  }
  const decline = () => {
    hapticTick('medium')
    void calls.rejectCall()
    close(true)
  }
  useBackGuard(() => {
    if (isRinging) decline()
    return true
  })
  return (
    <CallFrame>
      <VoiceCallBackdrop avatarUrl={call.callerAvatar} />
      <MobileCallLayout
        name={call.callerName}
        avatarUrl={call.callerAvatar}
        avatarSeed={call.callerId}
        status={
          <p className={styles.status} role="status">
            {localized(isConnecting ? texts.answering : texts[callType])}
          </p>
        }
        actions={
          <div className={styles.actions}>
            <VoiceCallAction
              icon={<DeclineIcon />}
              label={localized(texts.decline)}
              isDestructive
              onTap={isRinging ? decline : undefined}
            />
            <VoiceCallAction
              icon={callType === 'video' ? <AnswerVideoIcon /> : <AnswerIcon />}
              label={localized(texts.answer)}
              isPositive
              isBusy={isConnecting}
              onTap={isRinging ? answer : undefined}
            />
          </div>
        }
      />
    </CallFrame>
  )
}

/** Without a reason, a call that rings no more has just been taken back. */
function tellFailure({ errorMessage, state }: CallServiceState): void {
  if (errorMessage || state === 'incoming') {
    AppSnackBar.error(errorMessage ?? localized(texts.failed))
  }
}

const texts = {
  voice: { zhCN: '邀请你进行语音通话', zhTW: '邀請你進行語音通話', en: 'Incoming voice call' },
  video: { zhCN: '邀请你进行视频通话', zhTW: '邀請你進行視訊通話', en: 'Incoming video call' },
  answering: {
    zhCN: '正在接听并建立连接…',
    zhTW: '正在接聽並建立連線…',
    en: 'Answering and connecting…',
  },
  decline: { zhCN: '拒绝', zhTW: '拒絕', en: 'Decline' },
  answer: { zhCN: '接听', zhTW: '接聽', en: 'Answer' },
  failed: {
    zhCN: '接听失败，请重试',
    zhTW: '接聽失敗，請重試',
    en: 'Failed to answer. Please try again.',
  },
}
