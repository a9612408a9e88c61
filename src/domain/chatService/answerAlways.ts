import type { ApiResponse } from '@/domain/api/ApiResponse'
import { deviceFailure } from '@/domain/api/apiOutcome'

type Operations = Readonly<Record<string, (...args: never[]) => Promise<ApiResponse>>>

/** Operations that answer a failure where these throw, as they do for an id that is none. */
export function answerAlways<T extends Operations>(operations: T): T {
  const answering = Object.entries(operations).map(([name, operation]) => [
    name,
    async (...args: never[]) => {
      try {
        return await operation(...args)
      } catch (error) {
        console.debug(`[Chat] ${name} failed:`, error)
        return deviceFailure('unexpected')
      }
    },
  ])
  return Object.fromEntries(answering)
}
