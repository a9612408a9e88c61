import type { Fields } from '@/core/utils/json'
import { ApiConfig } from '@/domain/api/ApiConfig'

export type MomentContentType = 'text' | 'image' | 'video'

/** What somebody has posted for friends or everybody to see. */
export interface Moment {
  readonly id: string
  readonly contentType: MomentContentType
  readonly content: string
  /** Full addresses. */
  readonly mediaUrls: readonly string[]
  readonly videoThumbnail?: string
  readonly createdAt: Date
}

export function momentFromJson(json: Fields): Moment {
  const thumbnail = json.text('video_thumbnail')
  const media = json.list('media_urls') ?? []
  return {
    id: json.anyText('id', ''),
    contentType: contentTypes.get(json.anyText('content_type', '')) ?? 'text',
    content: json.text('content', ''),
    mediaUrls: media.map((url) => ApiConfig.getMediaUrl(String(url))),
    videoThumbnail: thumbnail && ApiConfig.getMediaUrl(thumbnail),
    createdAt: json.date('created_at') ?? new Date(),
  }
}

const contentTypes = new Map<string, MomentContentType>([
  ['2', 'image'],
  ['3', 'video'],
])
