import type { ReactNode } from 'react'
import { createPortal } from 'react-dom'
import { useWatch } from '@/core/container/react'
import { isCallUnderWay } from '@/domain/calls/CallServiceState'
import { callServiceProvider } from '@/domain/calls/callServiceProvider'
import { CallOverlay } from './overlay/CallOverlay'

const abovePages = () => document.getElementById('root') as HTMLElement

/** Keeps a call whose page was left in sight, above all pages. */
export function CallOverlayWrapper({ children }: { children: ReactNode }) {
  const isShown = useWatch(
    callServiceProvider,
    ({ state, isMinimized }) => isMinimized && isCallUnderWay(state),
  )
  return (
    <>
      {children}
      {isShown && createPortal(<CallOverlay />, abovePages())}
    </>
  )
}
