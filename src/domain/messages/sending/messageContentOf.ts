import type { MediaInfo } from '@/domain/chatService/models/MediaInfo'
import type { MessageContent } from '@/domain/chatService/models/MessageContent'
import type { MessageItem } from '../MessageItem'
import { isGifRow } from './isGifRow'
import { isLocalChatMedia } from './isLocalChatMedia'
import { mimeTypeOf } from './mimeTypeOf'
import { remoteVideoAsset, videoMime } from './videoAssets'

/**
 * What a row says, in the form in which it is sent. Undefined when others could not see it: the
 * media still lie on this device, or only the server writes such messages.
 */
export function messageContentOf(row: MessageItem): MessageContent | undefined {
  const { content, mediaUrl, mediaSize: size = 0, duration = 0 } = row
  const text = content || undefined
  const url = isShared(mediaUrl) ? mediaUrl : undefined
  switch (row.type) {
    case 'text':
      return { text: content }
    case 'image':
    case 'gif':
      return url ? { text, media: pictureOf(row, url) } : undefined
    case 'video':
      return videoOf(row)
    case 'voice':
      return url ? { voice: { url, duration, size, transcript: text } } : undefined
    case 'file': {
      const name = row.fileName || 'file'
      return url ? { file: { url, name, size, mimeType: mimeTypeOf(name) } } : undefined
    }
    case 'location':
      return locationOf(row)
    case 'contact':
      return contactOf(row)
    default:
      return undefined
  }
}

const isShared = (url: string | undefined): url is string =>
  !!url && !isLocalChatMedia(url) && !url.startsWith('data:')

function pictureOf(row: MessageItem, url: string): MediaInfo {
  const isGif = isGifRow(row)
  const mimeType = mimeTypeOf(url.split(/[?#]/, 1)[0]!)
  return {
    url,
    thumbnail: isGif ? undefined : row.thumbnail,
    width: row.mediaWidth,
    height: row.mediaHeight,
    size: row.mediaSize ?? 0,
    mimeType: isGif ? 'image/gif' : mimeType.startsWith('image/') ? mimeType : 'image/jpeg',
  }
}

function videoOf(row: MessageItem): MessageContent | undefined {
  const url = remoteVideoAsset(row.mediaUrl)
  if (!url) return undefined
  const media = {
    url,
    thumbnail: remoteVideoAsset(row.thumbnail),
    width: row.mediaWidth,
    height: row.mediaHeight,
    duration: row.duration,
    size: row.mediaSize ?? 0,
    mimeType: videoMime(url),
  }
  return { media }
}

function locationOf(row: MessageItem): MessageContent | undefined {
  const { latitude, longitude, locationTitle: title, address } = row
  if (latitude === undefined || longitude === undefined) return undefined
  return { location: { latitude, longitude, title, address } }
}

function contactOf(row: MessageItem): MessageContent | undefined {
  const { contactUserId: userId, contactName: nickname } = row
  if (userId === undefined || nickname === undefined) return undefined
  const contact = {
    userId,
    nickname,
    username: row.contactUsername,
    avatar: row.contactAvatar,
    nicknameColor: row.contactNicknameColor,
    emojiAvatar: row.contactEmojiAvatar,
    premiumType: row.contactPremiumType,
  }
  return { contact }
}
