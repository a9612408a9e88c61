import type { Fields, JsonObject } from '@/core/utils/json'
import { withoutDirectionSigns } from '@/core/utils/writingDirection'

export interface FileInfo {
  readonly url: string
  readonly name: string
  /** Bytes. */
  readonly size: number
  readonly mimeType: string
}

export const FileInfo = {
  fromJson: (json: Fields): FileInfo => ({
    url: json.text('url', ''),
    name: withoutDirectionSigns(json.text('name', '')),
    size: json.integer('size', 0),
    mimeType: json.text('mime_type', ''),
  }),

  toJson: ({ url, name, size, mimeType }: FileInfo): JsonObject => ({
    url,
    name,
    size,
    mime_type: mimeType,
  }),
}
