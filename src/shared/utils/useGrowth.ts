import { type RefObject, useLayoutEffect } from 'react'

/**
 * Lets a field grow with its text, within the heights that its style allows. Most engines do that by
 * `field-sizing`; this serves the others (Safari before 26.2).
 */
export function useGrowth(field: RefObject<HTMLTextAreaElement | null>, text: string): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the text is in the field already
  useLayoutEffect(() => {
    const { current: element } = field
    if (!element || CSS.supports('field-sizing', 'content')) return
    const place = element.parentElement!
    // A page that is shorter for a moment would be scrolled back.
    place.style.minHeight = `${place.offsetHeight}px`
    element.style.height = '0'
    element.style.height = `${element.scrollHeight - paddingWithin(element)}px`
    place.style.minHeight = ''
  }, [field, text])
}

function paddingWithin(element: Element): number {
  const { boxSizing, paddingTop, paddingBottom } = getComputedStyle(element)
  if (boxSizing === 'border-box') return 0
  return Number.parseFloat(paddingTop) + Number.parseFloat(paddingBottom)
}
