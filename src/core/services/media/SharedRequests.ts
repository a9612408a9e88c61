import type { MediaSession } from './MediaSession'

/** Lets all who ask for the same thing at the same time, in one session, share one request. */
export class SharedRequests<T> {
  private readonly running = new WeakMap<MediaSession, Map<string, Promise<T>>>()

  async ask(session: MediaSession, key: string, send: () => Promise<T>): Promise<T> {
    session.check()
    const requests = this.running.get(session) ?? new Map<string, Promise<T>>()
    this.running.set(session, requests)
    const request = requests.get(key) ?? send().finally(() => requests.delete(key))
    requests.set(key, request)
    const answer = await request
    session.check()
    return answer
  }
}
