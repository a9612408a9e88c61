import { anyText, type Fields, type JsonObject } from '@/core/utils/json'
import { clampText } from './tidyTexts'

/** A picture of the user's own that is sent like an emoji. */
export interface CustomEmojiItem {
  readonly id: string
  /** Where the picture lies: on this device, until the server has it. */
  readonly source: string
  /** ISO 8601. */
  readonly createdAt: string
}

const LONGEST_ID = 64
const LONGEST_SOURCE = 1024

export const isHttpUrl = (text: string) => /^https?:\/\//.test(text)

export const CustomEmojiItem = {
  /** Other clients may name a file of their own device in `path`, beside the address that counts. */
  fromJson({ source }: Fields): CustomEmojiItem {
    const read = (key: string, longest: number) => clampText(anyText(source[key]) ?? '', longest)
    const url = read('remote_url', LONGEST_SOURCE)
    return {
      id: read('id', LONGEST_ID),
      source: isHttpUrl(url) ? url : read('path', LONGEST_SOURCE),
      createdAt: anyText(source.created_at) ?? new Date().toISOString(),
    }
  },

  toJson: ({ id, source, createdAt }: CustomEmojiItem): JsonObject => ({
    id,
    path: source,
    ...(isHttpUrl(source) && { remote_url: source }),
    created_at: createdAt,
  }),
}
