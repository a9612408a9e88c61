import type { Ref } from '@/core/container/Ref'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'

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

/**
 * The same, but a refusal fails: an empty list must not be taken for an answer.
 * @param again invalidates the provider: after each gap the server may know others
 */
export async function listForAccount<T>(
  ref: Ref,
  request: () => Promise<ApiResponse<readonly T[]>>,
  again: () => void,
): Promise<readonly T[]> {
  if (!ref.watch(accountProvider)) return []
  const socket = ref.notifier(webSocketServiceProvider)
  ref.onDispose(socket.on(['connected', 'reconnected'], again))
  const { code, message, data } = await request()
  if (code === 0 && data) return data
  throw new Error(message)
}
