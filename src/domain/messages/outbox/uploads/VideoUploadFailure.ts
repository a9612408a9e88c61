import type { ApiResponse } from '@/domain/api/ApiResponse'

/** The server did not take a video. */
export class VideoUploadFailure extends Error {
  override readonly name = 'VideoUploadFailure'
  readonly code: number
  readonly isForeign?: true

  constructor({ code, message, isForeign }: ApiResponse) {
    super(message)
    this.code = code
    this.isForeign = isForeign
  }
}
