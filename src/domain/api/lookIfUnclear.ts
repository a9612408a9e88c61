import { type ApiResponse, isUnclear } from './ApiResponse'

/**
 * Nobody shall hear that something has failed when it has happened and only the answer was lost.
 *
 * @param look asks the server whether it has happened; what it finds takes the place of the lost answer
 */
export async function lookIfUnclear<T>(
  reply: ApiResponse<T>,
  look: () => Promise<T | false | undefined>,
): Promise<ApiResponse<T>> {
  const found = isUnclear(reply) && !reply.isOvertaken && (await look())
  return found ? { code: 0, message: '', data: found } : reply
}
