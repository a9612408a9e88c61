import type { ReactNode } from 'react'
import { createPortal } from 'react-dom'
import { useWatch } from '@/core/container/react'
import { meetingSessionProvider } from '@/domain/meetings/meetingSessionProvider'
import { lazyView } from '@/shared/router/lazyView'

const MeetingOverlay = lazyView(async () => (await import('./MeetingOverlay')).MeetingOverlay)

const abovePages = () => document.getElementById('root') as HTMLElement

/** Keeps a minimised meeting in sight, above all pages. */
export function MeetingOverlayWrapper({ children }: { children: ReactNode }) {
  const isShown = useWatch(
    meetingSessionProvider,
    ({ isMinimized, meetingId }) => isMinimized && meetingId !== '',
  )
  return (
    <>
      {children}
      {isShown && createPortal(<MeetingOverlay />, abovePages())}
    </>
  )
}
