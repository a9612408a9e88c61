import { apiBase } from '@/core/constants/hosts'
import { isObject, parseJson } from '@/core/utils/json'
import type { Http } from '@/platform/http'

const LIMIT_MS = 1_200

/** Leads to a signed copy of a public file, and says which bytes it must have. */
export interface CosTicket {
  readonly url: string
  readonly sha256: string
}

/** Throws when the server does not answer in time. Whether the address may be used is for the caller to say. */
export async function cosTicket(request: Http, file: string): Promise<CosTicket | undefined> {
  const reply = await request({
    method: 'GET',
    url: `${apiBase}/app/distribution${file}`,
    signal: AbortSignal.timeout(LIMIT_MS),
    followRedirects: false,
  })
  if (reply.status !== 200) throw new Error(`Status ${reply.status}`)
  const ticket = parseJson(await reply.text())
  const { sha256, url } = isObject(ticket) ? ticket : {}
  const isTicket = typeof sha256 === 'string' && /^[0-9a-f]{64}$/.test(sha256)
  return isTicket && typeof url === 'string' ? { sha256, url } : undefined
}
