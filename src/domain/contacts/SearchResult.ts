import type { Fields } from '@/core/utils/json'
import { ApiConfig } from '@/domain/api/ApiConfig'

/** A person, group or channel that the server has found. */
export class SearchResult {
  /** Of a group or channel, the id of its conversation. */
  readonly id: string
  readonly type: 'user' | 'group' | 'channel'
  readonly name: string
  readonly username: string | undefined
  /** A full address. */
  readonly avatar: string | undefined
  readonly bio: string | undefined
  readonly memberCount: number
  /** The user is in it. */
  readonly isMember: boolean
  readonly nicknameColor: string | undefined
  readonly emojiAvatar: string | undefined
  readonly premiumType: string | undefined

  constructor(json: Fields) {
    const type = json.text('type', 'user')
    const avatar = json.text('avatar')
    this.id = json.anyText('id', '')
    this.type = type === 'user' || type === 'group' ? type : 'channel'
    this.name = json.text('name') ?? json.text('nickname', '')
    this.username = json.text('username')
    this.avatar = avatar && ApiConfig.getMediaUrl(avatar)
    this.bio = json.text('bio')
    this.memberCount = json.integer('member_count', 0)
    this.isMember = json.boolean('is_member', false)
    this.nicknameColor = json.text('nickname_color')
    this.emojiAvatar = json.text('emoji_avatar')
    this.premiumType = json.text('premium_type')
  }
}
