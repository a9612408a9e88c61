import { localized } from '@/core/i18n/localized'
import { isObject } from '@/core/utils/json'
import type { ApiClient } from '@/domain/api/ApiClient'
import { isUnanswered, isUnclear } from '@/domain/api/ApiResponse'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import type { MomentContentType, MomentVisibility } from '../Moment'
import { momentTexts } from '../momentTexts'
import { publishedText } from './publishedText'

export interface MomentDraft {
  readonly content: string
  readonly contentType: MomentContentType
  /** As the uploads named them. */
  readonly mediaUrls: readonly string[]
  readonly videoThumbnail?: string | undefined
  readonly topics: readonly string[]
  readonly visibility: MomentVisibility
}

/**
 * What came of an attempt, with the text that tells the user. `unclear`: the server may have taken the
 * moment although its answer did not arrive.
 */
export type Published = {
  readonly outcome: 'published' | 'held' | 'failed' | 'unclear'
  readonly text: string
  /** The server was not heard: later it may take the moment. */
  readonly isUnanswered?: boolean
}

export async function publishMoment(
  api: Pick<ApiClient, 'post'>,
  draft: MomentDraft,
): Promise<Published> {
  const visibility = wireVisibilities[draft.visibility]
  if (!visibility) return { outcome: 'failed', text: localized(momentTexts.noSuchAudience) }
  const reply = await api.post('/moment/publish', {
    ...publishedText(draft.content, draft.topics, draft.visibility),
    content_type: wireTypes[draft.contentType],
    media_urls: draft.mediaUrls,
    ...(draft.videoThumbnail && { video_thumbnail: draft.videoThumbnail }),
    visibility,
  })
  const { code, message, data } = reply
  if (code !== 0) {
    const text = localizeServerMessage(message, momentTexts.publishFailed)
    const outcome = isUnclear(reply) ? 'unclear' : 'failed'
    return { outcome, text, isUnanswered: isUnanswered(reply) }
  }
  return isObject(data) && data.status === 0
    ? { outcome: 'held', text: heldText(message) }
    : { outcome: 'published', text: localized(momentTexts.published) }
}

/** Nobody can publish for chosen contacts yet. */
const wireVisibilities: Readonly<Partial<Record<MomentVisibility, number>>> = {
  public: 1,
  contacts: 2,
  private: 4,
}
const wireTypes: Readonly<Record<MomentContentType, number>> = { text: 1, image: 2, video: 3 }

const heldText = (message: string) =>
  message === 'success'
    ? localized(momentTexts.held)
    : localizeServerMessage(message, momentTexts.held)
