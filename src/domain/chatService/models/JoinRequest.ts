import type { Fields } from '@/core/utils/json'
import { mediaAddress } from './mediaAddress'

/** Somebody who asks to join a group or channel. */
export class JoinRequest {
  readonly id: string
  readonly userId: string
  readonly nickname: string
  readonly username: string | undefined
  readonly avatar: string | undefined
  readonly createdAt: Date

  constructor(json: Fields) {
    this.id = json.anyText('id', '')
    this.userId = json.anyText('user_id', '')
    this.nickname = json.text('nickname', '')
    this.username = json.text('username')
    this.avatar = mediaAddress(json, 'avatar')
    this.createdAt = json.date('created_at') ?? new Date()
  }
}
