import { type ReactNode, Suspense } from 'react'
import { useWatch } from '@/core/container/react'
import { isCallUnderWay } from '@/domain/calls/CallServiceState'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { lazyView } from '@/shared/router/lazyView'

export const CallOverlay = lazyView(async () => (await import('./overlay/CallOverlay')).CallOverlay)

/** Keeps a call whose page was left in sight, above all pages. */
export function CallOverlayWrapper({ children }: { children: ReactNode }) {
  const isShown = useWatch(
    callServiceProvider,
    ({ state, isMinimized }) => isMinimized && isCallUnderWay(state),
  )
  return (
    <>
      {children}
      <Suspense>{isShown && <CallOverlay />}</Suspense>
    </>
  )
}
