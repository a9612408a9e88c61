import { Fields } from '@/core/utils/json'

/** Both inboxes speak the same language. */
export type InboxPath = '/chat/file-assistant' | '/chat/self-chat'

/** A text or a file that the user has sent to their own devices. */
export interface AssistantItem {
  readonly id: number
  /** Of a file; empty for a text. */
  readonly name: string
  readonly text: string
  /** Bytes. */
  readonly size: number
  readonly createdAt?: Date
  /** Given by the device that sent it. */
  readonly requestId: string
}

export const AssistantItem = {
  /** Fails without a number. */
  fromJson(json: Fields): AssistantItem {
    const id = json.integer('id')
    if (id === undefined) throw new Error('The item has no number')
    return {
      id,
      name: json.text('name', '').trim(),
      text: json.text('text', ''),
      size: Math.trunc(json.number('size') ?? 0),
      createdAt: json.looseDate('created_at'),
      requestId: json.text('request_id', ''),
    }
  },
}

export interface ItemPage {
  /** The newest first. */
  readonly items: readonly AssistantItem[]
  /** There are older ones. */
  readonly hasMore: boolean
}

export function readItemPage(value: unknown): ItemPage {
  const json = Fields.of(value)
  const items = json.list('items')
  if (!items) throw new Error('The page holds no list')
  return {
    items: items.map((item) => AssistantItem.fromJson(Fields.of(item))),
    hasMore: json.isTrue('more'),
  }
}
