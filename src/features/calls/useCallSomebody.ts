import { useContainer } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import type { CallTarget, CallType } from '@/domain/calls/CallInfo'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { locationFor } from '@/shared/router/routeTable'

/** Calls a person and opens the call's page, or says why not. */
export function useCallSomebody(): (
  target: CallTarget,
  type: CallType,
  isWanted?: () => boolean,
) => Promise<void> {
  const container = useContainer()
  const router = useRouter()

  return async (target, type, isWanted = () => true) => {
    GlobalHaptics.medium()
    const calls = container.notifier(callServiceProvider)
    const isCalling = await calls.startCall(target, type)
    if (!isWanted()) return
    if (isCalling) void router.push(locationFor('call'))
    else AppSnackBar.show(calls.state.errorMessage ?? localized(failed))
  }
}

const failed = { zhCN: '发起通话失败', zhTW: '發起通話失敗', en: 'Failed to start the call' }
