/** Whether a tap is meant for a button or link, and not for what lies around it. */
export const isOnButton = ({ target }: { readonly target: EventTarget | null }): boolean =>
  target instanceof Element && target.closest('button, a') !== null
