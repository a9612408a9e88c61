let isLast = false

globalThis.addEventListener?.('keydown', ({ key }) => (isLast = key === 'Tab'), true)
globalThis.addEventListener?.('pointerdown', () => (isLast = false), true)

/** Whether the user moves the focus with Tab. Safari tells `:focus-visible` only after the event. */
export const isTabbing = (): boolean => isLast
