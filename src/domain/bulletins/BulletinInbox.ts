import { Fields } from '@/core/utils/json'
import { Bulletin } from './Bulletin'
import { bulletinLink } from './bulletinLink'

export interface BulletinInbox {
  /** One line above the conversations; empty without a banner. */
  readonly bannerText: string
  readonly bannerLink?: URL
  /** The service wants its bulletins above all conversations. */
  readonly pinFirst: boolean
  /** The newest first. */
  readonly items: readonly Bulletin[]
  readonly unread: number
  /** The server has older ones than these. */
  readonly hasMore: boolean
  /** Whether the server has ever answered. */
  readonly stage: 'loading' | 'failed' | 'loaded'
}

export const BulletinInbox = {
  empty: {
    bannerText: '',
    pinFirst: false,
    items: [],
    unread: 0,
    hasMore: false,
    stage: 'loading',
  } as BulletinInbox,

  fromJson(value: unknown): BulletinInbox {
    const json = Fields.of(value)
    const list = json.list('list') ?? []
    return {
      ...bannerOf(json.object('banner')),
      pinFirst: json.isTrue('pin_first'),
      items: list.map((item) => Bulletin.fromJson(Fields.of(item))),
      unread: json.integer('unread', 0),
      hasMore: json.isTrue('more'),
      stage: 'loaded',
    }
  },

  /** The same inbox with older bulletins after its own. */
  withHistory: (
    inbox: BulletinInbox,
    older: readonly Bulletin[],
    hasMore: boolean,
  ): BulletinInbox => ({ ...inbox, items: [...inbox.items, ...older], hasMore }),
}

function bannerOf(banner: Fields | undefined): Pick<BulletinInbox, 'bannerText' | 'bannerLink'> {
  if (!banner?.isTrue('enabled')) return { bannerText: '' }
  const text = banner.text('text')
  if (text === undefined) throw new Error('The banner has no text')
  return { bannerText: text.trim(), bannerLink: bulletinLink(banner.source.url) }
}
