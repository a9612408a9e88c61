import type { HeldBytes, PieceReply } from '@/platform/packageShell'
import type { Lane } from './Lane'
import { MAX_PACKAGE_BYTES } from './packageSizes'

const TIMEOUTS = { connect: 5_000, receive: 4_000 }
/** Several requests share a thin line: what comes slowly still comes, and would have to begin anew. */
const LIMIT_MS = 60_000

interface Range {
  readonly offset: number
  readonly length: number
}

interface Options {
  /** The size of the package, once it is known. */
  readonly size: number | undefined
  readonly signal: AbortSignal
  readonly onBytes: (received: number) => void
}

export interface FetchedPiece {
  readonly bytes: HeldBytes
  readonly size: number
}

/** Asks for a part of the package. A reply counts only when it is exactly that part. */
export async function requestPiece(
  { connection, url }: Lane,
  range: Range,
  { size, signal, onBytes }: Options,
): Promise<FetchedPiece> {
  const reply = await connection({
    url,
    headers: {
      Range: `bytes=${range.offset}-${range.offset + range.length - 1}`,
      'Accept-Encoding': 'identity',
    },
    maxBytes: range.length,
    timeouts: TIMEOUTS,
    signal: AbortSignal.any([signal, AbortSignal.timeout(LIMIT_MS)]),
    onBytes,
  })
  return { bytes: reply.bytes, size: checkedSize(reply, range, size) }
}

function checkedSize(
  { status, headers, bytes }: PieceReply,
  { offset, length }: Range,
  known: number | undefined,
): number {
  const contentRange = headers.get('content-range') ?? ''
  const told = status === 206 ? contentRange.split('/')[1] : headers.get('content-length')
  const size = Number(told)
  if (!(size > offset && size <= MAX_PACKAGE_BYTES && size === (known ?? size))) {
    throw new Error('Invalid update size')
  }
  const end = Math.min(offset + length, size)
  const isPart = status === 206 && contentRange === `bytes ${offset}-${end - 1}/${size}`
  const isWhole = status === 200 && offset === 0 && end === size
  if (!isPart && !isWhole) throw new Error('Invalid update range')
  if (bytes.length !== end - offset) throw new Error('Truncated')
  return size
}
