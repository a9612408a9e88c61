import { Fields, parseJson } from '@/core/utils/json'
import { secrets } from '@/platform/secrets'
import type { MomentVisibility } from '../Moment'
import type { SentMoment } from './SentMoment'
import { emptyMoment, type MomentComposeKind, type WrittenMoment } from './WrittenMoment'

/** What the device remembers of a moment that is not published yet. */
export interface UnpublishedMoment {
  readonly written: WrittenMoment
  /** While it is being published: how the server names the files that it has already. */
  readonly uploaded?: readonly string[] | undefined
  readonly sent?: SentMoment | undefined
  /** Why it was not published, for an author who has not seen it yet. */
  readonly refusal?: string | undefined
}

/** Each account has one of each kind at most, which survives the client. */
export const unpublishedMoments = {
  save: (account: string, kind: MomentComposeKind, moment: UnpublishedMoment) =>
    secrets.set(keyOf(account, kind), JSON.stringify(moment)),

  /** Undefined when there is none. Fails when it cannot be read. */
  async load(account: string, kind: MomentComposeKind): Promise<UnpublishedMoment | undefined> {
    const text = await secrets.get(keyOf(account, kind))
    return text === undefined ? undefined : read(Fields.of(parseJson(text)))
  },

  remove: (account: string, kind: MomentComposeKind) => secrets.remove(keyOf(account, kind)),
}

const keyOf = (account: string, kind: MomentComposeKind) => `moment.unpublished.${account}.${kind}`

function read(json: Fields): UnpublishedMoment {
  const sent = json.object('sent')
  return {
    written: readWritten(json.object('written')),
    uploaded: json.list('uploaded')?.map(String),
    refusal: json.text('refusal'),
    sent: sent && {
      written: readWritten(sent.object('written')),
      mediaUrls: textsOf(sent, 'mediaUrls'),
      sentAt: sent.integer('sentAt', 0),
    },
  }
}

function readWritten(json: Fields | undefined): WrittenMoment {
  if (!json) return emptyMoment
  return {
    text: json.text('text', ''),
    topics: textsOf(json, 'topics'),
    audience: json.text('audience', emptyMoment.audience) as MomentVisibility,
    media: textsOf(json, 'media'),
    cover: json.text('cover'),
  }
}

const textsOf = (json: Fields, key: string) => (json.list(key) ?? []).map(String)
