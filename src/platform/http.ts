import { ontoDisk } from './ontoDisk'
import { isPageEnding } from './pageEnd'

export type HttpFailureKind =
  | 'connectionTimeout'
  | 'sendTimeout'
  | 'receiveTimeout'
  | 'badCertificate'
  | 'badResponse'
  | 'cancel'
  | 'connectionError'
  | 'unknown'

/** Milliseconds. */
export interface HttpTimeouts {
  /** Only the shell can tell this phase from the wait for the reply. */
  connect?: number
  /** Without any progress, where it is followed. */
  send?: number
  receive?: number
}

export interface HttpRequest {
  method: 'GET' | 'POST' | 'PUT' | 'DELETE'
  url: string
  headers?: Record<string, string>
  body?: string | FormData | Blob
  timeouts?: HttpTimeouts
  signal?: AbortSignal
  onSendProgress?: (sent: number, total: number) => void
  /** A redirect that is not followed arrives as a reply with status 302. */
  followRedirects?: boolean
  /** Keeps the reply out of the engine's own cache, which nobody empties at sign-out. */
  leavesNoCopy?: boolean
}

export interface HttpReply {
  readonly status: number
  readonly headers: Headers
  text(): Promise<string>
  blob(onProgress?: (received: number, total: number) => void): Promise<Blob>
}

export class HttpFailure extends Error {
  override readonly name = 'HttpFailure'
  /** The request surely never left the device, so that sending it again does nothing twice. */
  readonly notSent: boolean
  readonly reply: HttpReply | undefined

  constructor(
    readonly kind: HttpFailureKind,
    details: { notSent?: boolean; reply?: HttpReply; cause?: unknown } = {},
  ) {
    super(kind, { cause: details.cause })
    this.notSent = details.notSent ?? false
    this.reply = details.reply
  }
}

/** What a gateway answers for a server that it does not reach. */
export const gatewayErrors: readonly number[] = [502, 503, 504]

/** Whether the server was not heard: later, or with another network, it may be. */
export const isUnanswered = (error: unknown): boolean =>
  error instanceof HttpFailure &&
  error.kind !== 'cancel' &&
  (!error.reply || gatewayErrors.includes(error.reply.status))

const PACKET = 8 * 1024 * 1024
/** Phones have little memory for a whole film. */
const MOST_IN_MEMORY = 64 * 1024 * 1024

/** Sends one request. A reply of any status is a reply; everything else is an `HttpFailure`. */
export type Http = (request: HttpRequest) => Promise<HttpReply>

export const http: Http = (request) => {
  if (request.signal?.aborted) return Promise.reject(new HttpFailure('cancel', { notSent: true }))
  if (globalThis.navigator?.onLine === false) {
    return Promise.reject(new HttpFailure('connectionError', { notSent: true }))
  }
  return request.onSendProgress ? sendWithProgress(request) : send(request)
}

/** Ends the request when a phase takes too long, and remembers which one it was. */
class PhaseClock {
  readonly abort = new AbortController()
  private timer: ReturnType<typeof setTimeout> | undefined
  private expired: HttpFailureKind | undefined

  constructor(private readonly outer: AbortSignal | undefined) {
    outer?.addEventListener('abort', this.cancel)
  }

  start(kind: HttpFailureKind, limit: number | undefined): void {
    clearTimeout(this.timer)
    if (limit === undefined) return
    this.timer = setTimeout(() => {
      this.expired = kind
      this.abort.abort()
    }, limit)
  }

  stop(): void {
    clearTimeout(this.timer)
    this.outer?.removeEventListener('abort', this.cancel)
  }

  failure(cause?: unknown): HttpFailure {
    if (this.expired) return new HttpFailure(this.expired, { cause })
    if (this.outer?.aborted) return new HttpFailure('cancel', { cause })
    // The engine does not say why: no route, a refused connection and a bad certificate look alike.
    return new HttpFailure(cause instanceof TypeError ? 'connectionError' : 'unknown', { cause })
  }

  private readonly cancel = () => this.abort.abort()
}

async function send(request: HttpRequest): Promise<HttpReply> {
  const { method, url, headers, body, timeouts = {}, followRedirects = true } = request
  const clock = new PhaseClock(request.signal)
  clock.start('receiveTimeout', timeouts.receive)
  try {
    const reply = await fetch(url, {
      method,
      headers,
      body,
      signal: clock.abort.signal,
      redirect: followRedirects ? 'follow' : 'manual',
      cache: request.leavesNoCopy ? 'no-store' : 'default',
      credentials: 'same-origin',
      keepalive: isPageEnding(),
    })
    clock.start('receiveTimeout', undefined)
    return new FetchReply(reply, clock, timeouts.receive)
  } catch (error) {
    clock.stop()
    throw clock.failure(error)
  }
}

class FetchReply implements HttpReply {
  readonly status: number
  readonly headers: Headers

  constructor(
    private readonly reply: Response,
    private readonly clock: PhaseClock,
    private readonly limit: number | undefined,
  ) {
    this.status = reply.type === 'opaqueredirect' ? 302 : reply.status
    this.headers = reply.headers
  }

  async text(): Promise<string> {
    // A blob would take the text through another process, and hold up everything else meanwhile.
    const decoder = new TextDecoder()
    let text = ''
    await this.read((packet) => {
      text += decoder.decode(packet, { stream: true })
    })
    return text + decoder.decode()
  }

  async blob(onProgress?: (received: number, total: number) => void): Promise<Blob> {
    const { headers } = this
    const total = Number(headers.get('content-length') ?? 0)
    const put = total > MOST_IN_MEMORY ? ontoDisk : (packet: Blob) => packet
    const packets: Blob[] = []
    let loose: BlobPart[] = []
    let received = 0
    await this.read(async (packet) => {
      loose.push(packet)
      received += packet.length
      if (received >= (packets.length + 1) * PACKET) {
        packets.push(await put(new Blob(loose)))
        loose = []
      }
      onProgress?.(received, total)
    })
    return new Blob([...packets, ...loose], { type: headers.get('content-type') ?? '' })
  }

  private async read(take: (packet: Uint8Array<ArrayBuffer>) => unknown): Promise<void> {
    const { reply, clock, limit } = this
    try {
      const reader = reply.body?.getReader()
      while (reader) {
        clock.start('receiveTimeout', limit)
        const { done, value } = await reader.read()
        if (done) break
        await take(value)
      }
    } catch (error) {
      throw clock.failure(error)
    } finally {
      clock.stop()
    }
  }
}

/** `fetch` does not tell how much of a body has been sent. */
function sendWithProgress(request: HttpRequest): Promise<HttpReply> {
  const { method, url, headers = {}, body, timeouts = {} } = request
  const clock = new PhaseClock(request.signal)
  return new Promise<HttpReply>((resolve, reject) => {
    const exchange = new XMLHttpRequest()
    const fail = (cause?: unknown) => reject(clock.failure(cause))
    exchange.open(method, url)
    exchange.responseType = 'blob'
    for (const [name, value] of Object.entries(headers)) exchange.setRequestHeader(name, value)
    const waitForReply = () => clock.start('receiveTimeout', timeouts.receive)
    const waitForProgress = () => clock.start('sendTimeout', timeouts.send)
    exchange.upload.onprogress = ({ loaded, total }) => {
      // Firefox tells the end of sending only together with the reply.
      if (loaded === total) waitForReply()
      else waitForProgress()
      request.onSendProgress?.(loaded, total)
    }
    exchange.upload.onload = waitForReply
    exchange.onerror = () => fail(new TypeError('The connection failed'))
    exchange.onabort = () => fail()
    exchange.onload = () => resolve(new UploadReply(exchange))
    clock.abort.signal.addEventListener('abort', () => exchange.abort())
    waitForProgress()
    exchange.send(body)
  }).finally(() => clock.stop())
}

class UploadReply implements HttpReply {
  readonly status: number
  readonly headers: Headers
  private readonly body: Blob

  constructor(exchange: XMLHttpRequest) {
    this.status = exchange.status
    this.body = exchange.response
    const lines = exchange.getAllResponseHeaders().trim().split('\r\n').filter(Boolean)
    this.headers = new Headers(
      lines.map((line): [string, string] => {
        const colon = line.indexOf(':')
        return [line.slice(0, colon), line.slice(colon + 1).trim()]
      }),
    )
  }

  text(): Promise<string> {
    return this.body.text()
  }

  async blob(): Promise<Blob> {
    return this.body
  }
}
