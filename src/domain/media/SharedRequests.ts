import type { MediaSession } from '@/domain/api/MediaSession'
import { perSession } from '@/domain/api/perSession'

interface Running<T> {
  readonly answer: Promise<T>
  readonly abort: AbortController
  /** How many have asked for it and not left. */
  askers: number
}

/** Lets all who ask for the same thing at the same time, in one session, share one request. */
export class SharedRequests<T> {
  private readonly running = perSession(() => new Map<string, Running<T>>())

  /** @param wanted ends when this asker needs no answer any more; the request ends with the last one */
  async ask(
    session: MediaSession,
    key: string,
    send: (signal: AbortSignal) => Promise<T>,
    wanted?: AbortSignal,
  ): Promise<T> {
    session.check()
    wanted?.throwIfAborted()
    const requests = this.running(session)
    const request = requests.get(key) ?? begin(send)
    requests.set(key, request)
    request.askers++
    const forget = () => {
      if (requests.get(key) === request) requests.delete(key)
    }
    const leave = () => {
      if (--request.askers > 0) return
      forget()
      request.abort.abort()
    }
    wanted?.addEventListener('abort', leave)
    try {
      const answer = await request.answer
      session.check()
      return answer
    } finally {
      wanted?.removeEventListener('abort', leave)
      forget()
    }
  }
}

function begin<T>(send: (signal: AbortSignal) => Promise<T>): Running<T> {
  const abort = new AbortController()
  return { answer: send(abort.signal), abort, askers: 0 }
}
