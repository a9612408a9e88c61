/** Tells of errors that nobody caught, also in work that nobody waited for; the page goes on. */
export function onUncaughtError(listener: (error: unknown) => void): void {
  globalThis.addEventListener('error', (event) => {
    event.preventDefault()
    listener(event.error ?? event.message)
  })
  globalThis.addEventListener('unhandledrejection', (event) => {
    event.preventDefault()
    listener(event.reason)
  })
}
