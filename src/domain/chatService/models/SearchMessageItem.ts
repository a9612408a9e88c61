import { Fields } from '@/core/utils/json'
import { mediaAddress } from './mediaAddress'

export class SearchMessageItem {
  /** The message's `msgId`. */
  readonly id: string
  /** The sender's uuid. */
  readonly senderId: string | undefined
  readonly senderName: string | undefined
  readonly senderAvatar: string | undefined
  readonly text: string
  readonly createdAt: Date

  constructor(json: Fields) {
    this.id = json.anyText('id', '')
    this.senderId = json.anyText('sender_id')
    this.senderName = json.text('sender_name')
    this.senderAvatar = mediaAddress(json, 'sender_avatar')
    this.text = (json.object('content') ?? new Fields({})).text('text', '')
    this.createdAt = json.date('created_at') ?? new Date()
  }
}
