import type { ApiResponse } from '@/domain/api/ApiResponse'

/** The server did not take a message, or gave no answer. */
export class SendFailure extends Error {
  override readonly name = 'SendFailure'

  constructor({ code, message }: ApiResponse) {
    super(message)
    console.debug(`[Message] sendMessage failed: code=${code}, message=${message}`)
  }
}
