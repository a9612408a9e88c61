import { LocalStoreService } from '@/domain/storage/LocalStoreService'
import { UserModel } from '@/domain/storage/models/UserModel'
import { ContactItem } from './ContactItem'

/** The contacts as the device remembers them, for the time until the server has answered. */
export const ContactCache = {
  async load(account: string): Promise<ContactItem[]> {
    const failure = '[Contact] Failed to load from cache'
    const rows = await LocalStoreService.instance.use(account, failure, (database) =>
      database.userModels.contacts(),
    )
    return rows?.sort(byPosition).map(fromModel) ?? []
  },

  /** Answers whether the device remembers them now. */
  async replace(account: string, contacts: readonly ContactItem[]): Promise<boolean> {
    const now = new Date()
    const rows = contacts.map((contact, position) => toModel(contact, position, now))
    const failure = '[Contact] Failed to cache contacts'
    const stored = await LocalStoreService.instance.use(account, failure, async (database) => {
      await database.userModels.replaceContacts(rows)
      return true
    })
    return stored === true
  },
}

const byPosition = (a: UserModel, b: UserModel) => (a.position ?? 0) - (b.position ?? 0)

function fromModel(row: UserModel): ContactItem {
  const { id, username, nickname = username } = row
  return new ContactItem({ ...sharedFields(row), id, uuid: id, username, name: nickname })
}

function toModel(contact: ContactItem, position: number, now: Date): UserModel {
  return new UserModel({
    ...sharedFields(contact),
    id: contact.stableKey,
    username: contact.username ?? '',
    nickname: contact.name,
    isContact: true,
    position,
    createdAt: now,
    updatedAt: now,
  })
}

function sharedFields(person: UserModel | ContactItem) {
  const { avatar, phone, bio, nicknameColor, emojiAvatar, premiumType } = person
  const { isOnline, lastSeen } = person
  return { avatar, phone, bio, nicknameColor, emojiAvatar, premiumType, isOnline, lastSeen }
}
