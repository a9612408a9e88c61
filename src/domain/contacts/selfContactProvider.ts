import { provider } from '@/core/container/provider'
import { publicCloudId } from '@/core/utils/publicIdentity'
import type { User } from '@/domain/api/credentials/User'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { ContactItem } from './ContactItem'

/** The user among their own contacts, as the way to the conversation with themselves. */
export function selfContact(user: User | undefined): ContactItem | undefined {
  if (!user?.uuid) return undefined
  const { id, uuid, username, avatar } = user
  const bio = `自己 ${publicCloudId(user.shortId) ?? ''}`
  return new ContactItem({
    ...{ id, uuid, username, avatar, bio },
    name: `${user.nickname || username}（我）`,
  })
}

export const selfContactProvider = provider((ref) =>
  selfContact(ref.watch(authServiceProvider, ({ user }) => user)),
)
