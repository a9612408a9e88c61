/** The box that moves this element when one scrolls. */
export function scrollerOf(element: Element): Element | undefined {
  for (let outer = element.parentElement; outer; outer = outer.parentElement) {
    if (outer.matches('[data-timeline]')) return outer
    if (/auto|scroll/.test(getComputedStyle(outer).overflow)) return outer
  }
  return undefined
}
