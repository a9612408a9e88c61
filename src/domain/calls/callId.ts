import { anyText } from '@/core/utils/json'

/** The server's number as text; nothing when it is none. */
export function readCallId(value: unknown): string | undefined {
  const text = anyText(value)?.trim() ?? ''
  if (!/^\d+$/.test(text)) return undefined
  const id = BigInt(text)
  return id > 0n ? String(id) : undefined
}

/** As the server wants it back. */
export const wireCallId = (callId: string): bigint => BigInt(callId)
