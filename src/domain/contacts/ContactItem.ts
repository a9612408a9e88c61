import type { Fields } from '@/core/utils/json'
import { ApiConfig } from '@/domain/api/ApiConfig'

type Values = Omit<ContactItem, 'stableKey' | 'searchText' | 'matchesQuery' | 'copyWith'>

/** Somebody on the user's friend list. Every change is a new item. */
export class ContactItem {
  readonly id!: string
  readonly uuid?: string
  /** What the user calls them: the remark, else the nickname. */
  readonly name!: string
  /** What they call themselves. */
  readonly nickname?: string
  /** An alias that only the user sees. */
  readonly remark?: string
  readonly username?: string
  /** A full address. */
  readonly avatar?: string
  readonly phone?: string
  readonly bio?: string
  readonly isOnline: boolean = false
  readonly lastSeen?: Date
  readonly emojiAvatar?: string
  readonly nicknameColor?: string
  readonly premiumType?: string

  constructor(given: Pick<Values, 'id' | 'name'> & Partial<Values>) {
    Object.assign(this, given)
  }

  static fromJson(json: Fields): ContactItem {
    const avatar = json.text('avatar')
    return new ContactItem({
      id: json.anyText('id', ''),
      uuid: json.anyText('uuid'),
      name: json.text('name') ?? json.text('nickname', ''),
      nickname: json.anyText('nickname'),
      remark: json.anyText('remark'),
      username: json.text('username'),
      avatar: avatar && ApiConfig.getMediaUrl(avatar),
      phone: json.text('phone'),
      bio: json.text('bio'),
      isOnline: json.boolean('is_online', false),
      lastSeen: json.date('last_seen'),
      emojiAvatar: json.text('emoji_avatar'),
      nicknameColor: json.text('nickname_color'),
      premiumType: json.text('premium_type'),
    })
  }

  /** Tells people apart, everywhere. */
  get stableKey(): string {
    return this.uuid?.trim() || this.id
  }

  get searchText(): string {
    const { name, nickname, remark, username, phone, bio } = this
    return [name, nickname, remark, username, phone, bio]
      .map((value) => value?.trim().toLowerCase())
      .filter(Boolean)
      .join(' ')
  }

  /** The rule of every search among contacts; "@" looks for a username. */
  matchesQuery(query: string): boolean {
    const wanted = query.trim().toLowerCase()
    if (wanted === '') return true
    const username = wanted.length > 1 && wanted.startsWith('@') && wanted.slice(1)
    if (username && this.username?.toLowerCase().includes(username)) return true
    return this.searchText.includes(wanted)
  }

  /** The contact with these changes; one that is undefined keeps what there is. */
  copyWith(changes: Partial<Omit<Values, 'id' | 'uuid' | 'phone'>>): ContactItem {
    const given = Object.entries(changes).filter(([, value]) => value !== undefined)
    return new ContactItem({ ...this, ...Object.fromEntries(given) })
  }
}
