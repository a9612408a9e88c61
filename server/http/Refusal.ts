interface RefusalOptions {
  /** HTTP status, when it is not the one that the code suggests. */
  status?: number
  data?: unknown
}

/** Thrown by an endpoint to answer with an error code and a message for the user. */
export class Refusal extends Error {
  readonly status: number
  readonly data: unknown

  constructor(
    readonly code: number,
    message: string,
    options: RefusalOptions = {},
  ) {
    super(message)
    this.status = options.status ?? (code >= 400 && code < 600 ? code : 200)
    this.data = options.data ?? null
  }
}
