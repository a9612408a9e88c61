import type { ApiResponse } from '@/domain/api/ApiResponse'

/** The server did not take a video. */
export class VideoUploadFailure extends Error {
  override readonly name = 'VideoUploadFailure'
  readonly code: number

  constructor({ code, message }: ApiResponse) {
    super(message)
    this.code = code
  }
}
