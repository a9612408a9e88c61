import { type RefCallback, useCallback, useState } from 'react'

/**
 * What is measured at an element, kept current before anything is painted.
 * @param measure one and the same function at every drawing
 */
export function useMeasured(
  measure: (element: HTMLElement) => number,
): [ref: RefCallback<HTMLElement>, measured: number] {
  const [measured, setMeasured] = useState(0)
  const ref = useCallback(
    (element: HTMLElement | null) => {
      if (!element) return
      const sizes = new ResizeObserver(() => setMeasured(measure(element)))
      setMeasured(measure(element))
      sizes.observe(element)
      return () => sizes.disconnect()
    },
    [measure],
  )
  return [ref, measured]
}
