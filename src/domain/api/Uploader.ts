import type { UploadOptions } from './ApiClient'
import type { ApiResponse } from './ApiResponse'

/** As much of the REST client as whoever sends files needs. */
export interface Uploader {
  upload(path: string, form: FormData, options?: UploadOptions): Promise<ApiResponse>
}
