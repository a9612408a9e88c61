import { localDateTimeText } from '@/core/utils/dates'
import { Fields, type JsonObject } from '@/core/utils/json'
import { publicCloudId } from '@/core/utils/publicIdentity'
import { ApiConfig } from '../ApiConfig'

/** One account as the server describes it. */
export class User {
  readonly id: string
  /** The id that the client uses everywhere. */
  readonly uuid: string
  readonly shortId: string | undefined
  readonly username: string
  readonly nickname: string
  readonly phone: string | undefined
  /** A full address. */
  readonly avatar: string | undefined
  readonly bio: string | undefined
  readonly status: number
  readonly lastSeen: Date | undefined
  readonly createdAt: Date
  readonly emojiAvatar: string | undefined
  readonly nicknameColor: string | undefined
  readonly premiumType: string | undefined

  constructor(json: Fields) {
    this.id = json.anyText('id', '')
    this.uuid = json.text('uuid', '')
    this.shortId = json.anyText('short_id')
    this.username = json.text('username', '')
    this.nickname = json.text('nickname', '')
    this.phone = json.text('phone')
    const avatar = json.text('avatar')
    this.avatar = avatar && ApiConfig.getMediaUrl(avatar)
    this.bio = json.text('bio')
    this.status = json.integer('status', 1)
    this.lastSeen = json.date('last_seen')
    this.createdAt = json.date('created_at') ?? new Date()
    this.emojiAvatar = json.text('emoji_avatar')
    this.nicknameColor = json.text('nickname_color')
    this.premiumType = json.text('premium_type')
  }

  static fromJson(value: unknown): User {
    return new User(Fields.of(value))
  }

  /** The same account with some of its fields replaced, named as the server names them. */
  with(changes: JsonObject): User {
    const given = Object.entries(changes).filter(([, value]) => value !== undefined)
    return User.fromJson({ ...this.toJson(), ...Object.fromEntries(given) })
  }

  /** The id that other people may see; empty without one. */
  get queshId(): string {
    return publicCloudId(this.shortId) ?? ''
  }

  toJson(): JsonObject {
    return {
      id: this.id,
      uuid: this.uuid,
      short_id: this.shortId ?? null,
      username: this.username,
      nickname: this.nickname,
      phone: this.phone ?? null,
      avatar: this.avatar ?? null,
      bio: this.bio ?? null,
      status: this.status,
      emoji_avatar: this.emojiAvatar ?? null,
      nickname_color: this.nicknameColor ?? null,
      premium_type: this.premiumType ?? null,
      last_seen: this.lastSeen ? localDateTimeText(this.lastSeen) : null,
      created_at: localDateTimeText(this.createdAt),
    }
  }
}
