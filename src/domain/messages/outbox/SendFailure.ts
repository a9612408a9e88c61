import type { ApiResponse } from '@/domain/api/ApiResponse'
import { VideoUploadFailure } from './uploads/VideoUploadFailure'

/** The server did not take a message, or gave no answer. */
export class SendFailure extends Error {
  override readonly name = 'SendFailure'
  readonly code: number
  readonly isForeign?: true

  constructor({ code, message, isForeign }: ApiResponse) {
    super(message)
    this.code = code
    this.isForeign = isForeign
    console.debug(`[Message] sendMessage failed: code=${code}, message=${message}`)
  }
}

/** What the server has said, or not said; undefined when the message itself cannot be sent. */
export const answerIn = (error: unknown): ApiResponse | undefined =>
  error instanceof SendFailure || error instanceof VideoUploadFailure ? error : undefined
