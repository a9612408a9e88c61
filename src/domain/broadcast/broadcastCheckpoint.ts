import { Fields, type JsonObject, JsonShapeError, parseJson } from '@/core/utils/json'
import { MediaInfo } from '@/domain/chatService/models/MediaInfo'
import { secrets } from '@/platform/secrets'
import { attachmentName, type BroadcastAttachment } from './BroadcastAttachment'
import { type BroadcastResult, isBroadcastResult } from './BroadcastResult'

/** How the file was when the broadcast began. */
export interface FileStamp {
  readonly size: number
  /** Microseconds since 1970. */
  readonly modified: number
}

export interface BroadcastState {
  readonly attachment: BroadcastAttachment
  /** Until the server has the file. */
  readonly stamp?: FileStamp
  readonly media?: MediaInfo
  /** By recipient: the message's id, which all attempts share. */
  readonly ids: ReadonlyMap<string, string>
  /** By recipient: the conversation in which the message goes out, and no other. */
  readonly rooms: ReadonlyMap<string, string>
  readonly results: ReadonlyMap<string, BroadcastResult>
}

/** An account has one media broadcast at most, which survives the client. */
export const broadcastCheckpoint = {
  save: (owner: string, state: BroadcastState) => secrets.set(keyOf(owner), write(state)),

  async load(owner: string): Promise<BroadcastState | undefined> {
    const text = await secrets.get(keyOf(owner))
    return text === undefined ? undefined : read(Fields.of(parseJson(text)))
  },

  remove: (owner: string) => secrets.remove(keyOf(owner)),
}

const keyOf = (owner: string) => `broadcast.media.v1.${owner}`

function write({ attachment, stamp, media, ids, rooms, results }: BroadcastState): string {
  return JSON.stringify({
    name: attachmentName(attachment),
    video: attachment.isVideo,
    countdown: attachment.isCountdown || undefined,
    ...(media ? { media: MediaInfo.toJson(media) } : { path: attachment.path, ...stamp }),
    ids: Object.fromEntries(ids),
    rooms: Object.fromEntries(rooms),
    results: Object.fromEntries(results),
  })
}

/** Fails when anything is missing: nobody may get a message twice because half a record was read. */
function read(json: Fields): BroadcastState {
  const isVideo = needed(json.boolean('video'), 'video')
  const media = json.object('media')
  return {
    attachment: {
      path: needed(json.text('path') ?? json.text('name'), 'name'),
      isVideo,
      isCountdown: json.isTrue('countdown') && !isVideo,
    },
    stamp: media
      ? undefined
      : {
          size: needed(json.integer('size'), 'size'),
          modified: needed(json.integer('modified'), 'modified'),
        },
    media: media && MediaInfo.fromJson(media),
    ids: mapOf(needed(json.object('ids'), 'ids').source, isText),
    rooms: mapOf(json.object('rooms')?.source ?? {}, isText),
    results: mapOf(needed(json.object('results'), 'results').source, isBroadcastResult),
  }
}

const isText = (value: unknown): value is string => typeof value === 'string'

function needed<T>(value: T | undefined, name: string): T {
  if (value === undefined) throw new JsonShapeError(name, 'part of a broadcast')
  return value
}

function mapOf<T>(source: JsonObject, fits: (value: unknown) => value is T): Map<string, T> {
  return new Map(
    Object.entries(source).map(([key, value]) => {
      if (!fits(value)) throw new JsonShapeError(key, 'part of a broadcast')
      return [key, value]
    }),
  )
}
