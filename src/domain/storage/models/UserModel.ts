import type { NewRow, Schema } from '../schema'
import { storeIdHash } from '../storeIdHash'

/** A user as the device remembers them. */
export class UserModel {
  id = ''
  username = ''
  nickname?: string
  phone?: string
  avatar?: string
  bio?: string
  nicknameColor?: string
  emojiAvatar?: string
  premiumType?: string
  isOnline = false
  lastSeen?: Date
  /** The row belongs to the copy of the contact list. */
  isContact = false
  isBlocked = false
  createdAt = new Date()
  /** When the row was written. */
  updatedAt = new Date()
  /** Of a contact: the place in the server's list. */
  position?: number

  constructor(values: NewRow<UserModel, 'id' | 'username'>) {
    Object.assign(this, values)
  }

  get storeId(): string {
    return storeIdHash(this.id)
  }
}

export const userSchema: Schema<UserModel> = {
  name: 'UserModel',
  properties: {
    avatar: 'string',
    bio: 'string',
    createdAt: 'dateTime',
    emojiAvatar: 'string',
    id: 'string',
    isBlocked: 'bool',
    isContact: 'bool',
    isOnline: 'bool',
    lastSeen: 'dateTime',
    nickname: 'string',
    nicknameColor: 'string',
    phone: 'string',
    premiumType: 'string',
    updatedAt: 'dateTime',
    username: 'string',
    position: 'long',
  },
  indexed: ['username', 'phone'],
  indexes: ['username', 'phone'],
  create: () => new UserModel({ id: '', username: '' }),
}
