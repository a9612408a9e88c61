import type { ApiResponse } from '@/domain/api/ApiResponse'
import { BadAnswer } from './BadAnswer'

/** The server did not take a message, or gave no answer. */
export class SendFailure extends BadAnswer {
  override readonly name = 'SendFailure'

  constructor(reply: ApiResponse) {
    super(reply)
    console.debug(`[Message] sendMessage failed: code=${reply.code}, message=${reply.message}`)
  }
}
