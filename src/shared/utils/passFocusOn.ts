/**
 * Given as its `ref` to what goes when one of its buttons is pressed. The focus moves to the next button
 * behind it, or else to the heading of the page or to the dialog itself. The buttons must not be `disabled`: that drops the focus.
 */
export function passFocusOn(part: HTMLElement | null): (() => void) | undefined {
  if (!part) return undefined
  return () => {
    if (!part.contains(document.activeElement)) return
    const dialog = part.closest<HTMLElement>('[role="dialog"]')
    const page = dialog ?? pageOf(part)
    const isBehind = (button: Element) =>
      part.compareDocumentPosition(button) === Node.DOCUMENT_POSITION_FOLLOWING
    const next = [...(page?.querySelectorAll('button') ?? [])].find(isBehind)
    const place = next ?? dialog ?? page?.querySelector('h1')
    place?.focus({ preventScroll: true })
  }
}

function pageOf(part: HTMLElement): HTMLElement | null {
  let page = part.parentElement
  while (page && !page.querySelector('h1')) page = page.parentElement
  return page
}
