import type { MediaSession } from './MediaSession'

/** One value for each session, made on first use; it goes with the session. */
export function perSession<T extends object>(
  create: (session: MediaSession) => T,
): (session: MediaSession) => T {
  const values = new WeakMap<MediaSession, T>()
  return (session) => {
    const value = values.get(session) ?? create(session)
    values.set(session, value)
    return value
  }
}
