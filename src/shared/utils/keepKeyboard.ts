import type { MouseEvent } from 'react'

/** For buttons beside a field: a tap on them would take its focus, which closes the keyboard. */
export function keepKeyboard(event: MouseEvent): void {
  event.preventDefault()
}
