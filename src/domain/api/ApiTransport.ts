import { apiBase } from '@/core/constants/hosts'
import { parseJson, writeJson } from '@/core/utils/json'
import { type Http, HttpFailure, type HttpReply, type HttpRequest } from '@/platform/http'
import { type ApiCall, addressOf } from './ApiCall'
import { ApiFailure, type DecodedReply } from './apiOutcome'

const RECEIVE_TIMEOUT_MS = 30_000
const SEND_TIMEOUT_MS = 60_000

/** Sends a call once. Whatever goes wrong is thrown as an `ApiFailure`. */
export class ApiTransport {
  private readonly closing = new AbortController()

  constructor(private readonly http: Http) {}

  /** Answers the decoded reply; an error status is a failure, too. */
  async exchange(call: ApiCall, token: string): Promise<DecodedReply> {
    const reply = await this.send(call, token)
    if (reply.status < 200 || reply.status > 299) throw await badResponse(reply)
    return decode(reply)
  }

  /** Ends all requests that are on their way. */
  close(): void {
    this.closing.abort()
  }

  private async send(call: ApiCall, token: string): Promise<HttpReply> {
    try {
      return await this.http(this.requestFor(call, token))
    } catch (error) {
      throw asApiFailure(error)
    }
  }

  private requestFor(call: ApiCall, token: string): HttpRequest {
    const { method, body, signal, onSendProgress, sendTimeout = SEND_TIMEOUT_MS } = call
    const isForm = body instanceof FormData
    const headers: Record<string, string> = { ...call.headers }
    if (token) headers.Authorization = `Bearer ${token}`
    if (body !== undefined && !isForm) headers['Content-Type'] = 'application/json'
    return {
      method,
      url: apiBase + addressOf(call),
      headers,
      body: body === undefined || isForm ? body : writeJson(body),
      timeouts: { connect: RECEIVE_TIMEOUT_MS, send: sendTimeout, receive: RECEIVE_TIMEOUT_MS },
      signal: signal ? AbortSignal.any([signal, this.closing.signal]) : this.closing.signal,
      onSendProgress,
      // Only questions go where the server sends them.
      followRedirects: method === 'GET',
    }
  }
}

async function badResponse(reply: HttpReply): Promise<ApiFailure> {
  return new ApiFailure('badResponse', { reply: await decode(reply) })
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

function asApiFailure(error: unknown): unknown {
  if (!(error instanceof HttpFailure)) return error
  return new ApiFailure(error.kind, { notSent: error.notSent, cause: error.cause })
}
