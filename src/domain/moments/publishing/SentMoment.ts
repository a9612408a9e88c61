import { Fields, readEach } from '@/core/utils/json'
import type { ApiClient } from '@/domain/api/ApiClient'
import { ApiConfig } from '@/domain/api/ApiConfig'
import { isSince } from '../isSince'
import { type Moment, momentFromJson } from '../Moment'
import { publishedText } from './publishedText'
import { topicsOf, type WrittenMoment } from './WrittenMoment'

/** A moment that went to the server, which has not said yet what became of it. */
export interface SentMoment {
  readonly written: WrittenMoment
  /** As the uploads named them. */
  readonly mediaUrls: readonly string[]
  /** By the server's clock, in milliseconds since 1970. */
  readonly sentAt: number
}

/** Looks for it among the user's own moments. Undefined when the server cannot tell. */
export async function findSentMoment(
  api: Pick<ApiClient, 'get'>,
  sent: SentMoment,
): Promise<'published' | 'held' | 'missing' | undefined> {
  const { code, data } = await api.get('/moment/my/moments', {
    read: (value) => readEach(Fields.of(value).list('list') ?? [], momentFromJson),
  })
  if (code !== 0 || !data) return undefined
  const found = data.find((moment) => isTheSame(moment, sent))
  if (!found) return 'missing'
  return found.status === 0 ? 'held' : 'published'
}

/** Each upload has a name of its own; the same words may have been published before. */
function isTheSame(moment: Moment, { written, mediaUrls, sentAt }: SentMoment): boolean {
  const urls = mediaUrls.map((url) => ApiConfig.getMediaUrl(url))
  if (moment.mediaUrls.join() !== urls.join()) return false
  if (urls.length > 0) return true
  const { content } = publishedText(written.text, topicsOf(written), written.audience)
  return isSince(moment.createdAt, sentAt) && moment.content.trim() === content.trim()
}
