import type { Fields, JsonObject } from '@/core/utils/json'

/** An image or a video. */
export interface MediaInfo {
  readonly url: string
  readonly thumbnail?: string
  readonly width?: number
  readonly height?: number
  /** Milliseconds. */
  readonly duration?: number
  /** Bytes. */
  readonly size: number
  readonly mimeType: string
}

export const MediaInfo = {
  fromJson: (json: Fields): MediaInfo => ({
    url: json.text('url', ''),
    thumbnail: json.text('thumbnail'),
    width: json.integer('width'),
    height: json.integer('height'),
    duration: json.integer('duration'),
    size: json.integer('size', 0),
    mimeType: json.text('mime_type', ''),
  }),

  toJson: (media: MediaInfo): JsonObject => ({
    url: media.url,
    thumbnail: media.thumbnail,
    width: media.width,
    height: media.height,
    duration: media.duration,
    size: media.size,
    mime_type: media.mimeType,
  }),
}
