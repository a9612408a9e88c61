import type { Ref } from '@/core/container/Ref'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { accountProvider } from '@/domain/session/authServiceProvider'

/**
 * Asks the server for the signed-in user and once more for the next one. Nobody signed in, or a
 * refusal, gives the empty value.
 */
export async function queryForAccount<T, Empty>(
  ref: Ref,
  request: () => Promise<ApiResponse<T>>,
  empty: Empty,
): Promise<T | Empty> {
  if (!ref.watch(accountProvider)) return empty
  const { code, data } = await request()
  return code === 0 && data !== undefined ? data : empty
}
