import { type RefObject, useLayoutEffect, useState } from 'react'
import { scrollerOf } from '../../utils/scrollerOf'
import { watchNearness } from '../timeline/watchNearness'

/** True from the moment in which the element comes near the part of its page that is seen. */
export function useNear(element: RefObject<Element | null>): boolean {
  const [near, setNear] = useState(false)
  useLayoutEffect(() => {
    if (near || !element.current) return
    const scroller = scrollerOf(element.current)
    // A timeline draws no row that is far away.
    if (!scroller || scroller.matches('[data-timeline]')) return setNear(true)
    return watchNearness(scroller, element.current, (isNear) => isNear && setNear(true))
  }, [near, element])
  return near
}
