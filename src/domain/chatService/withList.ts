import type { ApiResponse } from '@/domain/api/ApiResponse'

/** A failed reply has an empty list; its code tells. */
export function withList<T>(reply: ApiResponse<readonly T[]>): ApiResponse<readonly T[]> {
  return { ...reply, data: reply.data ?? [] }
}
