import { type RefObject, useEffect, useRef } from 'react'
import { useIsOnTop } from './page'

/**
 * The heading takes the focus when its page comes to the front and nothing else there has it: a screen
 * reader then says where one is, and the next press of Tab leads into the page.
 */
export function usePageHeading(): RefObject<HTMLHeadingElement | null> {
  const heading = useRef<HTMLHeadingElement>(null)
  const isOnTop = useIsOnTop()
  // After the layout effects, which give the focus back to what had it.
  useEffect(() => {
    if (isOnTop && isNowhere(document.activeElement))
      heading.current?.focus({ preventScroll: true })
  }, [isOnTop])
  return heading
}

function isNowhere(focused: Element | null): boolean {
  return !focused || focused === document.body || focused.closest('[inert]') !== null
}
