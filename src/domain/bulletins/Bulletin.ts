import type { Fields } from '@/core/utils/json'
import { bulletinLink } from './bulletinLink'

/** Something that the service tells all of its users. */
export interface Bulletin {
  readonly id: number
  readonly title: string
  readonly content: string
  readonly summary: string
  readonly link?: URL
  /** Paths or addresses. */
  readonly images: readonly string[]
  readonly createdAt?: Date
}

export const Bulletin = {
  /** Fails when the number, the title or the text is missing. */
  fromJson(json: Fields): Bulletin {
    const id = json.integer('id')
    const title = json.text('title')
    const content = json.text('content')
    if (id === undefined || title === undefined || content === undefined) {
      throw new Error('The bulletin is incomplete')
    }
    const images = json.list('images') ?? []
    return {
      id,
      title,
      content,
      summary: json.text('summary', ''),
      link: bulletinLink(json.source.link),
      images: images.filter((image) => typeof image === 'string'),
      createdAt: json.looseDate('created_at'),
    }
  },
}
