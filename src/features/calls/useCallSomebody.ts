import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import type { CallTarget, CallType } from '@/domain/calls/CallInfo'
import { isCallUnderWay } from '@/domain/calls/CallServiceState'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { openCallPage } from './openCallPage'

/** Calls a person and opens the call's page, or says why not. */
export function useCallSomebody(): (
  target: CallTarget,
  type: CallType,
  isWanted?: () => boolean,
) => Promise<void> {
  const container = useContainer()

  return async (target, type, isWanted = () => true) => {
    GlobalHaptics.medium()
    if (isStarting) return
    isStarting = true
    const calls = container.notifier(callServiceProvider)
    let hasRung = false
    const stopTelling = tellWhenSlow()
    // It rings at the other end before this device is ready to talk.
    const stopWaiting = container.listen(
      callServiceProvider,
      ({ state }) => state === 'outgoing',
      (isRinging) => {
        if (!isRinging) return
        hasRung = true
        stopTelling()
        openCallPage(container)
      },
    )
    const isCalling = await calls.startCall(target, type).finally(() => {
      isStarting = false
      stopWaiting()
      stopTelling()
    })
    if (isCalling || !isWanted()) return
    // Without a reason, a call that rang was taken back, or the other person did not want it.
    const { errorMessage, state } = calls.state
    const usual = localized(isCallUnderWay(state) ? alreadyCalling : failed)
    const message = errorMessage ?? (hasRung ? undefined : usual)
    if (message) AppSnackBar.show(message)
  }
}

const SLOW_MS = 1_000
const LONGEST_MS = 60_000

/** On a slow network the tap would seem to have missed. Answers how to take the words away. */
function tellWhenSlow(): () => void {
  let isTold = false
  const timer = setTimeout(() => {
    isTold = true
    AppSnackBar.show(text('calling'), 'plain', LONGEST_MS)
  }, SLOW_MS)
  return () => {
    clearTimeout(timer)
    if (isTold) AppSnackBar.hide()
    isTold = false
  }
}

/** Another tap meanwhile means the same call. */
let isStarting = false

const alreadyCalling = {
  zhCN: '你正在通话中',
  zhTW: '你正在通話中',
  en: 'You are in a call already',
}
const failed = { zhCN: '发起通话失败', zhTW: '發起通話失敗', en: 'Failed to start the call' }
