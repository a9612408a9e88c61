import type { Fields, JsonObject } from '@/core/utils/json'

export interface VoiceInfo {
  readonly url: string
  /** Milliseconds. */
  readonly duration: number
  /** Bytes. */
  readonly size: number
  readonly transcript?: string
}

export const VoiceInfo = {
  fromJson: (json: Fields): VoiceInfo => ({
    url: json.text('url', ''),
    duration: json.integer('duration', 0),
    size: json.integer('size', 0),
    transcript: json.text('transcript'),
  }),

  toJson: ({ url, duration, size, transcript }: VoiceInfo): JsonObject => ({
    url,
    duration,
    size,
    transcript: transcript || undefined,
  }),
}
