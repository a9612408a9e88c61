import { type Http, HttpFailure, type HttpReply, type HttpRequest } from '../../../platform/http'
import { apiBase } from '../../constants/hosts'
import { delay } from '../../utils/delay'
import { parseJson } from '../../utils/json'
import type { ApiResponse } from './ApiResponse'
import {
  ApiFailure,
  type DecodedReply,
  deviceFailure,
  failureResponse,
  type Reader,
  successResponse,
} from './apiOutcome'
import { MAX_REPEATS, mayRepeat, type RepeatableCall, repeatPause } from './repeatRules'
import { SharedGets } from './SharedGets'
import { type RefreshOutcome, TokenRefresh } from './TokenRefresh'
import { TokenStorage } from './TokenStorage'

type Query = Readonly<Record<string, string | number | boolean | null | undefined>>

interface Options<T> {
  /** Converts `data`; a reader that throws makes the reply a failure. */
  read?: Reader<T>
  signal?: AbortSignal
}

export interface GetOptions<T> extends Options<T> {
  query?: Query
}

export interface PostOptions<T> extends Options<T> {
  /** For requests that end a session: no renewal of its token, no demand for a phone number. */
  skipAuthRecovery?: boolean
}

export interface UploadOptions {
  signal?: AbortSignal
  onSendProgress?: (sent: number, total: number) => void
  /** Milliseconds. */
  sendTimeout?: number
}

interface Call extends RepeatableCall {
  query?: Query
  headers?: Record<string, string>
  signal?: AbortSignal
  skipAuthRecovery?: boolean
  onSendProgress?: (sent: number, total: number) => void
  sendTimeout?: number
}

const RECEIVE_TIMEOUT = 30_000
const SEND_TIMEOUT = 60_000
const UPLOAD_TIMEOUT = 300_000
const PHONE_NOTICE_PAUSE = 1_000

/**
 * The one road to the REST API. Requests never throw: they answer an `ApiResponse`, whatever
 * happened. There is one client in the process, since it alone renews, stores and drops the token.
 */
export class ApiClient {
  /** Called after the server ended the session. */
  onTokenExpired: (() => void) | undefined
  onPhoneBindRequired: (() => void) | undefined
  onAccessTokenRefreshed: ((token: string) => void) | undefined

  private token: string | undefined
  private revision = 0
  private disposed = false
  private phoneNoticeAt = Number.NEGATIVE_INFINITY
  private readonly gets = new SharedGets()
  private readonly closing = new AbortController()
  private readonly identityListeners = new Set<() => void>()
  private readonly refresh = new TokenRefresh({
    send: (token) => this.exchange({ method: 'POST', path: '/auth/refresh' }, token),
    save: async (token) => {
      this.token = token
      await TokenStorage.saveToken(token)
    },
    renewed: (token) => this.onAccessTokenRefreshed?.(token),
  })

  constructor(private readonly http: Http) {
    console.debug('[API] Initializing with baseUrl:', apiBase)
  }

  /** Raised whenever another session begins: work that began under an older one is void. */
  get identityRevision(): number {
    return this.revision
  }

  get hasToken(): boolean {
    return Boolean(this.token)
  }

  get currentToken(): string | undefined {
    return this.token
  }

  /** Called whenever another session begins or the present one ends. */
  onIdentityChange(listener: () => void): () => void {
    this.identityListeners.add(listener)
    return () => this.identityListeners.delete(listener)
  }

  get<T = unknown>(path: string, options: GetOptions<T> = {}): Promise<ApiResponse<T>> {
    const { read, query = {}, signal } = options
    const { secret, ...open } = query
    const hidesSecret = path.startsWith('/auth/qr-login/status/') && secret != null
    const call: Call = {
      method: 'GET',
      path,
      signal,
      query: hidesSecret ? open : query,
      headers: hidesSecret ? { 'X-QR-Secret': String(secret) } : undefined,
    }
    return this.perform(call, read)
  }

  post<T = unknown>(
    path: string,
    body?: unknown,
    options: PostOptions<T> = {},
  ): Promise<ApiResponse<T>> {
    const { read, ...rest } = options
    return this.perform({ method: 'POST', path, body, ...rest }, read)
  }

  put<T = unknown>(
    path: string,
    body?: unknown,
    options: Options<T> = {},
  ): Promise<ApiResponse<T>> {
    return this.perform({ method: 'PUT', path, body, signal: options.signal }, options.read)
  }

  delete<T = unknown>(path: string): Promise<ApiResponse<T>> {
    return this.perform({ method: 'DELETE', path })
  }

  /** Sends a form with files. */
  upload<T = unknown>(
    path: string,
    form: FormData,
    options: UploadOptions = {},
  ): Promise<ApiResponse<T>> {
    const { onSendProgress = () => {}, sendTimeout = UPLOAD_TIMEOUT, signal } = options
    return this.perform({ method: 'POST', path, body: form, onSendProgress, sendTimeout, signal })
  }

  /** Fetches a file of the file-transfer assistant; the only request that throws when it fails. */
  async downloadAssistantFile(
    id: number,
    options: { signal?: AbortSignal; onProgress?: (received: number, total: number) => void } = {},
  ): Promise<Blob> {
    const call: Call = {
      method: 'GET',
      path: `/chat/file-assistant/${id}/file`,
      signal: options.signal,
    }
    return this.withRecovery(call, async (token) => {
      const reply = await this.send(call, token)
      if (reply.status === 401) throw await badResponse(reply)
      const type = reply.headers.get('content-type')
      if (reply.status !== 200 || type !== 'application/octet-stream') throw new Error('文件不可用')
      return reply.blob(options.onProgress)
    })
  }

  /** Begins a session, or goes on with the same one when the token is the same. */
  setToken(token: string): void {
    if (token === this.token) return
    this.token = token
    this.identityChanged()
  }

  clearToken(): void {
    this.token = undefined
    this.identityChanged()
  }

  /** Renews the token for those who need it outside a request. */
  async refreshTokenSilently(): Promise<string | undefined> {
    if (this.disposed || !this.token) return undefined
    const outcome = await this.renewToken(this.token)
    return outcome.kind === 'renewed' ? outcome.token : undefined
  }

  dispose(): void {
    this.disposed = true
    this.closing.abort()
    this.refresh.forget()
    this.identityListeners.clear()
    this.onTokenExpired = undefined
    this.onPhoneBindRequired = undefined
    this.onAccessTokenRefreshed = undefined
  }

  private identityChanged(): void {
    this.revision++
    this.refresh.forget()
    for (const listener of [...this.identityListeners]) listener()
  }

  private async perform<T>(call: Call, read?: Reader<T>): Promise<ApiResponse<T>> {
    if (this.disposed) return deviceFailure('disposed')
    try {
      const response = successResponse(await this.answer(call), read)
      this.noticePhoneDemand(call, response)
      return response
    } catch (error) {
      if (error instanceof ApiFailure) {
        const response = failureResponse<T>(error)
        this.noticePhoneDemand(call, response)
        return response
      }
      console.debug(`[API] Unexpected error in ${call.method} ${call.path}:`, error)
      return deviceFailure('unexpected')
    }
  }

  private answer(call: Call): Promise<DecodedReply> {
    const { revision } = this
    const send = async (signal?: AbortSignal) => {
      // It waited for its turn while another session began.
      if (revision !== this.revision) throw new ApiFailure('cancel', { notSent: true })
      const sent = { ...call, signal }
      return this.withRecovery(sent, (token) => this.exchange(sent, token))
    }
    if (call.method !== 'GET') return send(call.signal)
    // A code that is shown for signing in changes from one question to the next.
    if (call.path.startsWith('/auth/qr-login/')) return send(call.signal)
    const key = `${revision}:${addressOf(call)}`
    return this.gets.ask(key, send, { signal: call.signal, paused: call.path !== '/app/settings' })
  }

  /** Sends with the current token; renews it once when it has expired, and repeats what may be repeated. */
  private async withRecovery<T>(call: Call, send: (token?: string) => Promise<T>): Promise<T> {
    const { revision } = this
    const isCurrent = () => !this.disposed && revision === this.revision
    let renewed = false
    for (let repeat = 1; ; ) {
      const { token } = this
      try {
        return await send(token)
      } catch (error) {
        if (!(error instanceof ApiFailure) || !isCurrent()) throw error
        if (token && !renewed && isExpiry(call, error)) {
          renewed = true
          await this.recover(token, error, isCurrent)
          continue
        }
        if (repeat > MAX_REPEATS || !mayRepeat(call, error)) throw error
        console.debug(`[API] Retrying request (attempt ${repeat}/${MAX_REPEATS}): ${call.path}`)
        await delay(repeatPause(repeat), call.signal)
        if (!isCurrent() || call.signal?.aborted) throw error
        repeat++
      }
    }
  }

  /** Returns when the request may go out again; throws how it ended otherwise. */
  private async recover(
    token: string,
    failure: ApiFailure,
    isCurrent: () => boolean,
  ): Promise<void> {
    // Another request has renewed the token while this one was on its way.
    if (token !== this.token) return
    const { kind } = await this.renewToken(token)
    if (!isCurrent()) throw failure
    if (kind === 'renewed') return
    if (kind === 'unavailable') throw new ApiFailure('connectionError', { cause: failure })
    this.endSession()
    throw failure
  }

  private renewToken(token: string): Promise<RefreshOutcome> {
    const { revision } = this
    return this.refresh.run(token, () => !this.disposed && revision === this.revision)
  }

  private endSession(): void {
    console.debug('[API] Token expired, triggering logout')
    this.clearToken()
    void TokenStorage.clear()
    this.onTokenExpired?.()
  }

  private async exchange(call: Call, token?: string): Promise<DecodedReply> {
    const reply = await this.send(call, token)
    if (reply.status < 200 || reply.status > 299) throw await badResponse(reply)
    return decode(reply)
  }

  private async send(call: Call, token?: string): Promise<HttpReply> {
    const { method, body, signal, onSendProgress, sendTimeout = SEND_TIMEOUT } = call
    const isForm = body instanceof FormData
    const headers: Record<string, string> = { ...call.headers }
    if (token) headers.Authorization = `Bearer ${token}`
    if (body !== undefined && !isForm) headers['Content-Type'] = 'application/json'
    const request: HttpRequest = {
      method,
      url: apiBase + addressOf(call),
      headers,
      body: body === undefined || isForm ? body : JSON.stringify(body),
      timeouts: { connect: RECEIVE_TIMEOUT, send: sendTimeout, receive: RECEIVE_TIMEOUT },
      signal: signal ? AbortSignal.any([signal, this.closing.signal]) : this.closing.signal,
      onSendProgress,
      followRedirects: false,
    }
    try {
      return await this.http(request)
    } catch (error) {
      throw asApiFailure(error)
    }
  }

  private noticePhoneDemand(call: Call, { code, message }: ApiResponse): void {
    if (call.skipAuthRecovery || code !== 403) return
    if (!message.includes('绑定手机号') && !message.toLowerCase().includes('bind phone')) return
    const now = Date.now()
    if (now - this.phoneNoticeAt < PHONE_NOTICE_PAUSE) return
    this.phoneNoticeAt = now
    this.onPhoneBindRequired?.()
  }
}

function isExpiry(call: Call, failure: ApiFailure): boolean {
  return failure.status === 401 && !call.skipAuthRecovery && call.path !== '/auth/login'
}

function addressOf({ path, query = {} }: Call): string {
  const given = Object.entries(query).filter(([, value]) => value !== undefined && value !== null)
  const search = new URLSearchParams(given.map(([name, value]) => [name, String(value)]))
  return given.length > 0 ? `${path}?${search}` : path
}

async function decode(reply: HttpReply): Promise<DecodedReply> {
  let text: string
  try {
    text = await reply.text()
  } catch (error) {
    throw asApiFailure(error)
  }
  try {
    return { status: reply.status, body: parseJson(text) }
  } catch {
    return { status: reply.status, body: undefined }
  }
}

async function badResponse(reply: HttpReply): Promise<ApiFailure> {
  return new ApiFailure('badResponse', { reply: await decode(reply) })
}

function asApiFailure(error: unknown): unknown {
  if (!(error instanceof HttpFailure)) return error
  return new ApiFailure(error.kind, { notSent: error.notSent, cause: error.cause })
}
