/*
 * Keeps requests in memory in the order they came in, and picks out those that match a filter.
 */
import type { Call } from '../http/Call'
import { fits } from './Faults'

export interface LoggedRequest {
  method: string
  path: string
  query: Record<string, unknown>
  body: Record<string, unknown>
  user?: string | undefined
  browser?: string | undefined
}

export type RequestFilter = Partial<Pick<LoggedRequest, 'method' | 'path' | 'user' | 'browser'>>

const keptRequests = 5000

/** The latest requests, for tests that check what the client sent and how often. */
export class RequestLog {
  private requests: LoggedRequest[] = []

  add({ method, path, query, body, browser }: Call, user: string | undefined) {
    this.requests.push({
      method,
      path,
      query: query.values,
      body: body.values,
      user,
      browser,
    })
    // Trimming waits for entry 10001, then drops the oldest 5000 and leaves 5001, so the array is
    // shifted once in 5000 additions instead of on each.
    if (this.requests.length > keptRequests * 2) this.requests.splice(0, keptRequests)
  }

  matching({ method, path, user, browser }: RequestFilter): LoggedRequest[] {
    // A filter field that is absent or empty lets everything through; the path goes through `fits`
    // instead of plain equality.
    return this.requests.filter(
      (request) =>
        (!method || request.method === method) &&
        (!user || request.user === user) &&
        (!browser || request.browser === browser) &&
        (!path || fits(path, request.path)),
    )
  }
}
