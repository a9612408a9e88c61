import type { MomentVisibility } from '../Moment'

/** Photos and a video never stand in the same moment. */
export type MomentComposeKind = 'photos' | 'video'

/** What the user is writing for others to see. */
export interface WrittenMoment {
  readonly text: string
  /** Without a hash sign, each once. */
  readonly topics: readonly string[]
  readonly audience: MomentVisibility
  /** Files of this device in their order: up to nine photos, or one video. */
  readonly media: readonly string[]
  /** A still of the video, on this device. */
  readonly cover?: string | undefined
}

export const MOST_PHOTOS = 9

export const emptyMoment: WrittenMoment = { text: '', topics: [], audience: 'contacts', media: [] }

export const isEmptyMoment = ({ text, topics, media }: WrittenMoment): boolean =>
  text === '' && topics.length === 0 && media.length === 0

/** Whether others would see the same. The cover of a video may be found later than the rest. */
export const isSameMoment = (a: WrittenMoment, b: WrittenMoment): boolean =>
  JSON.stringify({ ...a, cover: undefined }) === JSON.stringify({ ...b, cover: undefined })

/** A video is what its page is for: text alone belongs on the other one. */
export const canPublish = (kind: MomentComposeKind, { text, media }: WrittenMoment): boolean =>
  media.length > 0 || (kind === 'photos' && text !== '')

export const filesOf = ({ media, cover }: WrittenMoment): readonly string[] =>
  cover ? [...media, cover] : media

/** Those that were chosen, and those that the text names. */
export const topicsOf = ({ topics, text }: WrittenMoment): readonly string[] => [
  ...topics,
  ...Array.from(text.matchAll(/#(\S+)/g), ([, topic = '']) => topic),
]
