/** Whether the user asked the system for as little movement as possible. */
export function reducedMotion(): boolean {
  return globalThis.matchMedia?.('(prefers-reduced-motion: reduce)').matches ?? false
}

export function prefersDark(): boolean {
  return darkQuery()?.matches ?? false
}

export function onPrefersDarkChange(listener: (dark: boolean) => void): () => void {
  const query = darkQuery()
  const changed = () => listener(prefersDark())
  query?.addEventListener('change', changed)
  return () => query?.removeEventListener('change', changed)
}

function darkQuery(): MediaQueryList | undefined {
  return globalThis.matchMedia?.('(prefers-color-scheme: dark)')
}

/** Called when the on-screen keyboard comes or goes; the height that it covers, in pixels. */
export function onKeyboardHeight(listener: (height: number) => void): () => void {
  const viewport = globalThis.visualViewport
  if (!viewport) return () => {}
  const changed = () =>
    listener(Math.max(0, window.innerHeight - viewport.height - viewport.offsetTop))
  viewport.addEventListener('resize', changed)
  return () => viewport.removeEventListener('resize', changed)
}
