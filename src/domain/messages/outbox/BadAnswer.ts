import type { ApiResponse } from '@/domain/api/ApiResponse'

/** The server did not take something, or gave no answer. */
export class BadAnswer extends Error {
  readonly code: number
  readonly status?: number
  readonly isForeign?: true

  constructor({ code, message, status, isForeign }: ApiResponse) {
    super(message)
    this.code = code
    this.status = status
    this.isForeign = isForeign
  }
}

/** What the server has said, or not said; undefined when the message itself cannot be sent. */
export const answerIn = (error: unknown): ApiResponse | undefined =>
  error instanceof BadAnswer ? error : undefined
