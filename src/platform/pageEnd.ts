let isOver = false

const follow = (event: string, react: () => void) =>
  globalThis.addEventListener?.(event, react, true)

follow('pagehide', () => {
  isOver = true
})
follow('pageshow', () => {
  isOver = false
})

/** The page is just being closed, reloaded or left: an ordinary request would end with it. */
export const isPageEnding = (): boolean => isOver

/** For what others have to hear of. Nothing that has to be waited for gets done. */
export function onPageEnd(task: () => void): () => void {
  follow('pagehide', task)
  return () => globalThis.removeEventListener?.('pagehide', task, true)
}
