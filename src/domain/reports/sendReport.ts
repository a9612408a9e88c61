import type { ApiClient } from '@/domain/api/ApiClient'
import type { ChatType } from '@/domain/kinds/ChatType'

export interface ReportTarget {
  readonly id: string
  readonly type: 'user' | Exclude<ChatType, 'private'>
  readonly [name: string]: string
}

export interface Report {
  readonly target: ReportTarget
  /** One of the words that the server knows, such as "spam". */
  readonly reason: string
  readonly description?: string
}

/** Tells those who run the service about somebody or something that breaks its rules. */
export const sendReport = (api: Pick<ApiClient, 'post'>, { target, reason, description }: Report) =>
  api.post('/report', { target_id: target.id, target_type: target.type, reason, description })
