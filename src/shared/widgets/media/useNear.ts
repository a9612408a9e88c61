import { type RefObject, useLayoutEffect, useState } from 'react'
import { scrollerOf } from '../../utils/scrollerOf'
import { watchNearness } from '../timeline/watchNearness'

/** True from the moment in which the element comes near the part of its page that is seen. */
export function useNear(element: RefObject<Element | null>): boolean {
  const [near, setNear] = useState(false)
  useLayoutEffect(() => {
    if (near || !element.current) return
    const scroller = scrollerOf(element.current)
    const isTimeline = scroller?.matches('[data-timeline]')
    if (scroller && !isTimeline) {
      return watchNearness(scroller, element.current, ({ isIntersecting }) => {
        if (isIntersecting) setNear(true)
      })
    }
    if (!scroller || isInView(element.current)) return setNear(true)
    // A timeline draws no row that is far away. On a slow network those in view come first.
    const timer = setTimeout(setNear, 0, true)
    return () => clearTimeout(timer)
  }, [near, element])
  return near
}

function isInView(element: Element): boolean {
  const { top, bottom } = element.getBoundingClientRect()
  return bottom > 0 && top < innerHeight
}
