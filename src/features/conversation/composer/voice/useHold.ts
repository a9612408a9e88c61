import { type KeyboardEvent, type MouseEvent, type PointerEvent, useRef } from 'react'
import type { HoldToTalkNotifier, VoiceRelease } from './HoldToTalkNotifier'

/** Pixels above the button that still belong to it. */
const MARGIN = 16
/** Milliseconds; a mouse that is down for longer holds. */
const CLICK_MS = 300

/** What a finger, a mouse or the keyboard does with the button. */
export function useHold(talk: HoldToTalkNotifier) {
  const press = useRef<{ pointer: number; at: number }>(undefined)
  const ifHeld = (act: (event: PointerEvent) => void) => (event: PointerEvent) => {
    if (event.pointerId === press.current?.pointer) act(event)
  }
  return {
    onPointerDown(event: PointerEvent) {
      if (press.current || event.buttons !== 1) return
      press.current = { pointer: event.pointerId, at: event.timeStamp }
      event.currentTarget.setPointerCapture(event.pointerId)
      talk.hold()
    },
    onPointerMove: ifHeld((event) => talk.aim(releaseAt(event))),
    onPointerUp: ifHeld((event) => {
      const isClick =
        event.pointerType === 'mouse' && event.timeStamp - press.current!.at < CLICK_MS
      press.current = undefined
      if (isClick) talk.click()
      else talk.lift(releaseAt(event))
    }),
    onPointerCancel: ifHeld(() => {
      press.current = undefined
      talk.lift('cancel')
    }),
    // Only a click without a pointer: from the keyboard or a screen reader.
    onClick: ({ detail }: MouseEvent) => {
      if (detail === 0) talk.click()
    },
    onKeyDown: (event: KeyboardEvent) => {
      if (event.key === 'Escape') talk.lift('cancel')
      // A key that is held down clicks again and again.
      if (event.repeat) event.preventDefault()
    },
    onContextMenu: (event: MouseEvent) => event.preventDefault(),
  }
}

function releaseAt({ clientX, clientY, currentTarget }: PointerEvent): VoiceRelease {
  const zone = document.elementFromPoint(clientX, clientY)?.closest<HTMLElement>('[data-release]')
  if (zone) return zone.dataset.release as VoiceRelease
  return clientY >= currentTarget.getBoundingClientRect().top - MARGIN ? 'send' : 'outside'
}
