import { isObject } from '../../utils/json'
import { ApiFailure, type DecodedReply } from './apiOutcome'

export type RefreshOutcome =
  | { kind: 'renewed'; token: string }
  /** The server refused: the session is over. */
  | { kind: 'refused' }
  /** No usable answer: the session stays as it is. */
  | { kind: 'unavailable' }
  /** Another session began meanwhile; its token must not be touched. */
  | { kind: 'void' }

interface Options {
  send: (token: string) => Promise<DecodedReply>
  /** Stores the new token before anybody uses it. */
  save: (token: string) => Promise<void>
  renewed: (token: string) => void
}

/** Renews the session's token, once for all who find it expired at the same time. */
export class TokenRefresh {
  private running: Promise<RefreshOutcome> | undefined

  constructor(private readonly options: Options) {}

  run(token: string, isCurrent: () => boolean): Promise<RefreshOutcome> {
    if (this.running) {
      console.debug('[API] Waiting for existing token refresh...')
      return this.running
    }
    const run = this.renew(token, isCurrent).finally(() => {
      if (this.running === run) this.running = undefined
    })
    this.running = run
    return run
  }

  /** The session changed: the next one who needs a token starts anew. */
  forget(): void {
    this.running = undefined
  }

  private async renew(token: string, isCurrent: () => boolean): Promise<RefreshOutcome> {
    console.debug('[API] Starting token refresh...')
    try {
      const reply = await this.options.send(token)
      console.debug('[API] Refresh response status:', reply.status)
      if (!isCurrent()) return { kind: 'void' }
      const renewed = tokenOf(reply)
      if (renewed === undefined) return { kind: 'refused' }
      await this.options.save(renewed)
      if (!isCurrent()) return { kind: 'void' }
      this.tell(renewed)
      return { kind: 'renewed', token: renewed }
    } catch (error) {
      if (!isCurrent()) return { kind: 'void' }
      console.debug('[API] Token refresh error:', error instanceof Error ? error.message : error)
      return {
        kind: error instanceof ApiFailure && isRefusal(error.status) ? 'refused' : 'unavailable',
      }
    }
  }

  private tell(token: string): void {
    try {
      this.options.renewed(token)
    } catch (error) {
      console.debug('[API] onAccessTokenRefreshed error:', error)
    }
  }
}

/** Too slow and too many are no verdict on the session. */
function isRefusal(status: number | undefined): boolean {
  return status !== undefined && status >= 400 && status < 500 && status !== 408 && status !== 429
}

function tokenOf({ status, body }: DecodedReply): string | undefined {
  if (status !== 200 || !isObject(body) || body.code !== 0 || !isObject(body.data)) return undefined
  const { token } = body.data
  return typeof token === 'string' && token !== '' ? token : undefined
}
