import { useEffect, useState } from 'react'
import { isDesktopBuild } from '@/core/constants/isDesktopBuild'
import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { hapticTick } from '@/platform/haptics'
import { useClose, useNavigator } from '@/shared/router/page'
import { IconButton } from '@/shared/widgets/IconButton'
import MinimizeIcon from '~icons/ic/round-keyboard-arrow-down'
import styles from './CallPage.module.css'
import { CallControls } from './page/CallControls'
import { CallErrors } from './page/CallErrors'
import { CallFrame } from './page/CallFrame'
import { CallStatusLine } from './page/CallStatusLine'
import { CallVideoStage } from './page/CallVideoStage'
import { callPicturesOf } from './page/callPictures'
import { DesktopCallLayout } from './page/DesktopCallLayout'
import { MobileCallLayout } from './page/MobileCallLayout'
import { VoiceCallBackdrop } from './page/VoiceCallBackdrop'

/** The call that runs. Its page only shows it: leaving the page ends nothing. */
export function CallPage({ isDesktop = isDesktopBuild }: { isDesktop?: boolean }) {
  const state = useWatch(callServiceProvider)
  const { callInfo: call } = state
  const isOver = !call || state.state === 'idle'
  const navigator = useNavigator()
  const close = useClose()
  const [isRemoteSeen, setIsRemoteSeen] = useState(false)
  useEffect(() => {
    if (isOver && navigator.canPop) close()
  }, [isOver, navigator, close])
  if (isOver) return <CallFrame />

  const { remote, isRemoteCameraOff } = callPicturesOf(state)
  // The next picture takes a moment to begin, too.
  if (isRemoteSeen && !remote) setIsRemoteSeen(false)
  const minimize = () => {
    hapticTick('selection')
    close()
  }
  return (
    <CallFrame>
      {!isDesktop && <VoiceCallBackdrop avatarUrl={call.callerAvatar} />}
      {call.callType === 'video' && (
        <CallVideoStage
          key={call.callId}
          state={state}
          isDesktop={isDesktop}
          onRemoteBegin={() => setIsRemoteSeen(true)}
        />
      )}
      {isDesktop ? (
        <DesktopCallLayout
          state={state}
          minimize={{ label: localized(minimizeCall), run: minimize }}
        />
      ) : (
        <>
          <MobileCallLayout
            name={call.callerName}
            avatarUrl={call.callerAvatar}
            avatarSeed={call.callerId}
            showIdentity={!isRemoteSeen}
            status={<CallStatusLine state={state} isRemoteCameraOff={isRemoteCameraOff} />}
            actions={
              <>
                <CallErrors state={state} />
                <CallControls state={state} />
              </>
            }
          />
          <IconButton
            className={styles.minimize}
            icon={<MinimizeIcon />}
            label={localized(minimizeCall)}
            title={localized(minimizeCall)}
            onClick={minimize}
          />
        </>
      )}
    </CallFrame>
  )
}

const minimizeCall = { zhCN: '最小化通话', zhTW: '最小化通話', en: 'Minimize call' }
