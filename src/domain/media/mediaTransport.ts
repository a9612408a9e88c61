import { type Http, HttpFailure, type HttpReply } from '@/platform/http'

const MEBIBYTE = 1024 * 1024
export const MAX_IMAGE_BYTES = 64 * MEBIBYTE
export const MAX_DOWNLOAD_BYTES = 1024 * MEBIBYTE

const CONNECT_TIMEOUT_MS = 15_000
const RECEIVE_TIMEOUT_MS = 60_000

/** Servers that go by the content find a page in some of these, too. */
const pageName = /\.(?:x?html?|md|php|svelte|vue)$/i

interface OpenOptions {
  headers?: Readonly<Record<string, string>>
  signal: AbortSignal
  /** Any other status is a failure. */
  accept?: readonly number[]
  receiveTimeout?: number
}

/** Asks for a file; redirects are refused, so that no token goes anywhere else. */
export async function openMedia(http: Http, url: string, options: OpenOptions): Promise<HttpReply> {
  const { headers, signal, accept = [200, 206], receiveTimeout = RECEIVE_TIMEOUT_MS } = options
  const timeouts = { connect: CONNECT_TIMEOUT_MS, receive: receiveTimeout }
  const reply = await http({
    method: 'GET',
    url,
    headers: { ...headers },
    signal,
    timeouts,
    followRedirects: false,
    leavesNoCopy: true,
  })
  if (!accept.includes(reply.status)) throw new HttpFailure('badResponse', { reply })
  return reply
}

export interface Received {
  /** `total` is -1 when the server does not tell it. */
  readonly onProgress?: (received: number, total: number) => void
  /** As its sender called it; only a web page's name lets a web page in. */
  readonly name?: string
}

/** The body, complete or not at all. */
export async function wholeBody(
  reply: HttpReply,
  limit: number,
  { onProgress, name = '' }: Received = {},
): Promise<Blob> {
  // A proxy or the sign-in page of a hotel has answered, not the server.
  if (isPage(reply) && !pageName.test(name)) throw new HttpFailure('badResponse')
  const expected = expectedSize(reply)
  const refuseLarge = (size: number) => {
    if (size > limit) throw new Error('Media too large')
  }
  refuseLarge(expected)
  const body = await reply.blob((received) => {
    refuseLarge(received)
    onProgress?.(received, expected)
  })
  refuseLarge(body.size)
  if (expected !== -1 && body.size !== expected) throw new Error('Incomplete media')
  return body
}

const isPage = ({ headers }: HttpReply) => headers.get('content-type')?.startsWith('text/html')

/** -1 when the server does not tell. */
function expectedSize({ status, headers }: HttpReply): number {
  if (status === 206) {
    const [, end, total] = /^bytes 0-(\d+)\/(\d+)$/.exec(headers.get('content-range') ?? '') ?? []
    if (total === undefined || Number(end) + 1 !== Number(total)) {
      throw new Error('Incomplete media range')
    }
    return Number(total)
  }
  const length = headers.get('content-length') ?? ''
  const isCompressed = headers.has('content-encoding')
  return /^\d+$/.test(length) && !isCompressed ? Number(length) : -1
}

/** Whether the server allows to keep what it sent. */
export function mayKeep(headers: Headers): boolean {
  return !headers.get('cache-control')?.toLowerCase().includes('no-store')
}
