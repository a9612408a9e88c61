import type { TouchEvent } from 'react'

/** For what is dragged: whoever moves a list wants to see it. A drag in the field moves its cursor. */
export function closeKeyboard({ currentTarget, target }: TouchEvent): void {
  const focused = currentTarget.ownerDocument.activeElement
  const isField = focused instanceof HTMLInputElement || focused instanceof HTMLTextAreaElement
  if (isField && focused !== target) focused.blur()
}
