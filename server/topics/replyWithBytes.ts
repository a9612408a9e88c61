/*
 * Turns a stored upload into an HTTP reply: 304 if the client's copy is current, 206 for a valid
 * range, 416 for a range outside the file, otherwise 200 with all bytes. The check for an
 * unchanged file comes first, so a range is not looked at then.
 */
import type { Call } from '../http/Call'
import { RawReply } from '../http/RawReply'
import type { Upload } from '../world/Uploads'

/** Answers with a file, or the part of it that was asked for, or "not modified". */
export function replyWithBytes({ headers }: Call, upload: Upload, cacheControl: string) {
  const { bytes, type, sha256, savedAt } = upload
  const etag = `"${sha256}"`
  const common = {
    'Content-Type': type,
    'Cache-Control': cacheControl,
    ETag: etag,
    'Last-Modified': savedAt.toUTCString(),
    'Accept-Ranges': 'bytes',
    'Content-Security-Policy': 'sandbox',
    'X-Content-Type-Options': 'nosniff',
  }
  if (isUnchanged(headers, etag, savedAt)) return new RawReply(304, common)
  const range = readRange(headers.range, bytes.length)
  if (!range) return new RawReply(200, common, bytes)
  if (range === 'outside') {
    return new RawReply(416, { ...common, 'Content-Range': `bytes */${bytes.length}` })
  }
  const contentRange = `bytes ${range.start}-${range.end}/${bytes.length}`
  // The range includes its last byte, but `subarray` stops before its end, hence the added one.
  const part = bytes.subarray(range.start, range.end + 1)
  return new RawReply(206, { ...common, 'Content-Range': contentRange }, part)
}

function isUnchanged(headers: Call['headers'], etag: string, savedAt: Date): boolean {
  const known = headers['if-none-match']
  // When tags are sent they decide alone, and the date is ignored.
  if (known) return known.split(/,\s*/).includes(etag)
  const since = Date.parse(headers['if-modified-since'] ?? '')
  // HTTP dates have whole seconds, so the milliseconds are cut off before comparing. A missing or
  // unreadable date is NaN, which makes this false.
  return Math.floor(savedAt.getTime() / 1000) * 1000 <= since
}

/** One range, such as `0-`, `0-99` or `-500`; anything else means the whole file. */
function readRange(header: string | undefined, size: number) {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? []
  if (!from && !to) return undefined
  // Of 2000 bytes, `-500` gives 1500 to 1999; of 300 bytes it gives the whole file.
  const start = from ? Number(from) : Math.max(size - Number(to), 0)
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1
  return start > end ? ('outside' as const) : { start, end }
}
