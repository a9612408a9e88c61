/** Tells of errors that nobody caught, also in work that nobody waited for; the page goes on. */
export function onUncaughtError(listener: (error: unknown) => void): void {
  globalThis.addEventListener('error', (event) => {
    event.preventDefault()
    if (!isNotice(event)) listener(event.error ?? event.message)
  })
  globalThis.addEventListener('unhandledrejection', (event) => {
    event.preventDefault()
    listener(event.reason)
  })
}

/** Rows have changed their height while a list measured them: it is right again a frame later. */
const isNotice = ({ message }: ErrorEvent) => message.startsWith('ResizeObserver loop')
