import { hasTouchKeyboard } from '@/platform/display'
import { isField } from '@/shared/router/useKeptFocus'

/**
 * Puts the keyboard on the screen away; where there is none, the field keeps the focus. Also given to
 * what is dragged: whoever moves a list wants to see it, but a drag in the field moves its cursor.
 */
export function closeKeyboard(drag?: { readonly target: EventTarget }): void {
  const focused = document.activeElement
  if (!hasTouchKeyboard() || !(focused instanceof HTMLElement) || !isField(focused)) return
  if (focused !== drag?.target) focused.blur()
}
