import type { Session } from './Session'

/** Others can write to this device in secret from its first minute on. Nobody waits for it. */
export async function registerDeviceKey({ work, neighbours }: Session): Promise<void> {
  const guard = work.next()
  try {
    const mode = await neighbours.messageCryptoMode()
    if (guard.stale) return
    if (mode === 'plain') {
      console.debug('[Auth] Skip eager E2EE registration in plain mode')
      return
    }
    await neighbours.registerDeviceKey()
  } catch (error) {
    console.debug('[Auth] E2EE device registration skipped:', error)
  }
}
