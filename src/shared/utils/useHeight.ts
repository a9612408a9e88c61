import { type RefCallback, useCallback, useState } from 'react'

/** The height of an element, kept current before anything is painted. */
export function useHeight(): [ref: RefCallback<HTMLElement>, height: number] {
  const [height, setHeight] = useState(0)
  const ref = useCallback((element: HTMLElement | null) => {
    if (!element) return
    const sizes = new ResizeObserver(() => setHeight(element.offsetHeight))
    setHeight(element.offsetHeight)
    sizes.observe(element)
    return () => sizes.disconnect()
  }, [])
  return [ref, height]
}
