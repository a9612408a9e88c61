import { type RefObject, useLayoutEffect, useRef } from 'react'
import { hasTouchKeyboard } from '@/platform/display'

/**
 * Gives the focus back to what had it when another page came on top. Where a keyboard would come up
 * with it, a field stays as it is until it is tapped.
 */
export function useKeptFocus(isActive: boolean): RefObject<HTMLDivElement | null> {
  const layer = useRef<HTMLDivElement>(null)
  const kept = useRef<HTMLElement>(undefined)
  useLayoutEffect(() => {
    if (!isActive) return undefined
    kept.current?.focus({ preventScroll: true })
    return () => {
      const focused = document.activeElement
      const isOurs = focused instanceof HTMLElement && layer.current?.contains(focused)
      kept.current = isOurs && !(hasTouchKeyboard() && isField(focused)) ? focused : undefined
    }
  }, [isActive])
  return layer
}

/** What is written in. */
export function isField(element: HTMLElement): boolean {
  return element.matches('input, textarea') || element.isContentEditable
}
