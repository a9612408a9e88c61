import type { MediaSession } from './MediaSession'
import { perSession } from './perSession'

/** Lets all who ask for the same thing at the same time, in one session, share one request. */
export class SharedRequests<T> {
  private readonly running = perSession(() => new Map<string, Promise<T>>())

  async ask(session: MediaSession, key: string, send: () => Promise<T>): Promise<T> {
    session.check()
    const requests = this.running(session)
    const request = requests.get(key) ?? send().finally(() => requests.delete(key))
    requests.set(key, request)
    const answer = await request
    session.check()
    return answer
  }
}
