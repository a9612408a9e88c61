import type { ApiClient } from '@/domain/api/ApiClient'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { lookIfUnclear } from '@/domain/api/lookIfUnclear'
import type { ChatType } from '@/domain/kinds/ChatType'

export interface ReportTarget {
  readonly id: string
  readonly type: 'user' | Exclude<ChatType, 'private'>
  readonly [name: string]: string
}

export interface Report {
  readonly target: { readonly id: string; readonly type: ReportTarget['type'] | 'moment' }
  /** One of the words that the server knows, such as "spam". */
  readonly reason: string
  readonly description?: string
}

/** Tells those who run the service about somebody or something that breaks its rules. */
export async function sendReport(
  api: Pick<ApiClient, 'post'>,
  { target, reason, description }: Report,
): Promise<ApiResponse> {
  const body = { target_id: target.id, target_type: target.type, reason, description }
  const send = () => api.post('/report', body)
  return lookIfUnclear(await send(), async () => isThere(await send()))
}

/** The server takes one report of each thing, and refuses the next ones. */
const isThere = ({ code, message }: ApiResponse) =>
  code === 0 || code === 409 || message.includes('已举报')
