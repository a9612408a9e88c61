import type { ApiResponse } from '@/domain/api/ApiResponse'

/** The request took too long, or too many came at once. */
const passing = [408, 429]

/** The server no longer knows this device in the call or meeting: no other try will change that. */
export function isSessionRefused({ code }: ApiResponse): boolean {
  return code >= 400 && code < 500 && !passing.includes(code)
}
