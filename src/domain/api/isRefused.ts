import type { ApiResponse } from './ApiResponse'

/** The session has ended, the request took too long, too many came at once. */
const passing = [401, 408, 429]

/**
 * Whether the server refuses this message for good. Without an answer, or with one that says
 * nothing about the message itself, it is worth another try.
 */
export function isRefused({ code }: ApiResponse): boolean {
  return code > 0 && code < 500 && !passing.includes(code)
}
