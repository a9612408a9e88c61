import { useEffect } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import type { CallInfo } from '@/domain/calls/CallInfo'
import { type CallServiceState, isCallUnderWay } from '@/domain/calls/CallServiceState'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { hapticTick } from '@/platform/haptics'
import { useBackGuard, useClose } from '@/shared/router/page'
import DeclineIcon from '~icons/ic/round-call-end'
import AnswerIcon from '~icons/ic/round-phone'
import AnswerVideoIcon from '~icons/ic/round-videocam'
import styles from './IncomingCallPage.module.css'
import { ring } from './incoming/ring'
import { openCallPage } from './openCallPage'
import { CallFrame } from './page/CallFrame'
import { MobileCallLayout } from './page/MobileCallLayout'
import { VoiceCallAction } from './page/VoiceCallAction'
import { VoiceCallBackdrop } from './page/VoiceCallBackdrop'

/** How it goes with this very call. */
type Stage = 'ringing' | 'answering' | 'answered' | 'over'

/**
 * Somebody calls. Goes on to the page of the call when it is answered, and away when it is over. Answers
 * true, unless another page has taken its place.
 */
export function IncomingCallPage({ call }: { call: CallInfo }) {
  const { callId, callType } = call
  const container = useContainer()
  const calls = useNotifier(callServiceProvider)
  const close = useClose<true>()
  const stage = useWatch(callServiceProvider, (state) => stageOf(callId, state))
  const isSilent = useWatch(callServiceProvider, ({ isShownBySystem }) => isShownBySystem)
  const isRinging = stage === 'ringing'
  const isConnecting = stage === 'answering' || stage === 'answered'

  // Nobody who answers shall wait for the code of the next page.
  useEffect(() => void import('./CallPage').catch(() => {}), [])

  useEffect(() => {
    if (isRinging && !isSilent) return ring(container, callType)
  }, [isRinging, isSilent, container, callType])

  useEffect(() => {
    if (stage === 'ringing' || stage === 'answering') return
    if (stage === 'answered') openCallPage(container, 'fade')
    else if (calls.state.errorMessage) AppSnackBar.error(calls.state.errorMessage)
    close(true)
  }, [stage, container, calls, close])

  const answer = () => {
    hapticTick('medium')
    void calls.acceptCall()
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

function stageOf(callId: string, { callInfo, state, connectionStatus }: CallServiceState): Stage {
  if (callInfo?.callId !== callId || !isCallUnderWay(state)) return 'over'
  if (state === 'incoming') return 'ringing'
  const isEntering = state === 'connecting' && connectionStatus === 'connecting'
  return isEntering ? 'answering' : 'answered'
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
}
