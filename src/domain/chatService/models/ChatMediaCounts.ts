import { Fields } from '@/core/utils/json'

/** What the server can list of a conversation's shared items. */
export type ChatMediaKind = 'media' | 'file' | 'link' | 'voice'

/** How many items of each kind were shared in a conversation. */
export type ChatMediaCounts = Readonly<Record<ChatMediaKind, number>>

export const ChatMediaCounts = {
  fromJson(value: unknown): ChatMediaCounts {
    const json = Fields.of(value)
    return {
      media: json.integer('media', 0),
      file: json.integer('file', 0),
      link: json.integer('link', 0),
      voice: json.integer('voice', 0),
    }
  },
}
