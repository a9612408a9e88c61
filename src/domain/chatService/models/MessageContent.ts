import type { Fields, JsonObject } from '@/core/utils/json'
import { ContactCardInfo } from './ContactCardInfo'
import { FileInfo } from './FileInfo'
import { LocationInfo } from './LocationInfo'
import { MediaInfo } from './MediaInfo'
import { VoiceInfo } from './VoiceInfo'

/** What a message says: one part, by its kind. A text beside `media` is the caption. */
export interface MessageContent {
  readonly text?: string
  /** Of a sticker: the emoji that it shows. */
  readonly emojiName?: string
  readonly media?: MediaInfo
  readonly voice?: VoiceInfo
  readonly file?: FileInfo
  readonly location?: LocationInfo
  readonly contact?: ContactCardInfo
}

export const MessageContent = {
  fromJson: (json: Fields): MessageContent => ({
    text: json.text('text'),
    emojiName: json.anyText('emoji_name'),
    media: convert(json.object('media'), MediaInfo.fromJson),
    voice: convert(json.object('voice'), VoiceInfo.fromJson),
    file: convert(json.object('file'), FileInfo.fromJson),
    location: convert(json.object('location'), LocationInfo.fromJson),
    contact: convert(json.object('contact'), ContactCardInfo.fromJson),
  }),

  toJson: (content: MessageContent): JsonObject => ({
    text: content.text,
    emoji_name: content.emojiName,
    media: convert(content.media, MediaInfo.toJson),
    voice: convert(content.voice, VoiceInfo.toJson),
    file: convert(content.file, FileInfo.toJson),
    location: convert(content.location, LocationInfo.toJson),
    contact: convert(content.contact, ContactCardInfo.toJson),
  }),
}

function convert<From, To>(part: From | undefined, change: (part: From) => To): To | undefined {
  return part && change(part)
}
