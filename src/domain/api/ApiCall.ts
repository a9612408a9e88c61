export type Query = Readonly<Record<string, string | number | boolean | null | undefined>>

/** One request as its caller meant it, whatever it takes to get it answered. */
export interface ApiCall {
  readonly method: 'GET' | 'POST' | 'PUT' | 'DELETE'
  /** Below the API's root. */
  readonly path: string
  readonly query?: Query
  readonly headers?: Readonly<Record<string, string>>
  /** Sent as JSON, a form as it is. */
  readonly body?: unknown
  readonly signal?: AbortSignal
  /** For requests that end a session: no renewal of its token, no demand for a phone number. */
  readonly skipAuthRecovery?: boolean
  readonly onSendProgress?: (sent: number, total: number) => void
  /** Milliseconds. */
  readonly sendTimeout?: number
}

/** Path and query. */
export function addressOf({ path, query = {} }: ApiCall): string {
  const given = Object.entries(query).filter(([, value]) => value !== undefined && value !== null)
  const search = new URLSearchParams(given.map(([name, value]) => [name, String(value)]))
  return given.length > 0 ? `${path}?${search}` : path
}
