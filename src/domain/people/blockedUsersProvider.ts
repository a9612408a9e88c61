import type { Container } from '@/core/container/Container'
import { asyncProvider } from '@/core/container/provider'
import { Fields, isObject, readEach } from '@/core/utils/json'
import { path } from '@/core/utils/path'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { lookIfUnclear } from '@/domain/api/lookIfUnclear'
import { listForAccount } from '@/domain/socket/queryForAccount'

export interface BlockedUser {
  readonly id: string
  /** By which the server takes them off the list. */
  readonly userId: string
  readonly name: string
  readonly username: string
  readonly avatar: string | undefined
}

const readUser = (user: Fields): BlockedUser => {
  const username = user.anyText('username', '')
  return {
    id: user.anyText('id', ''),
    userId: user.anyText('user_id') ?? user.anyText('blocked_user_id', ''),
    name: user.anyText('nickname') ?? username,
    username,
    avatar: user.anyText('avatar'),
  }
}

/** The people from whom the user does not want to hear. */
export const blockedUsersProvider = asyncProvider(
  (ref) => {
    const read = (data: unknown) => readEach(Fields.of(data).list('list') ?? [], readUser)
    return listForAccount(ref, () => ref.read(apiClientProvider).get('/user/blocked', { read }))
  },
  { releaseAfter: 0 },
)

/** Takes somebody off the list that is shown. */
export async function unblock(container: Container, userId: string): Promise<ApiResponse> {
  if (!userId) return { code: -1, message: '' }
  const people = container.notifier(blockedUsersProvider)
  const api = container.read(apiClientProvider)
  const isFree = async () => {
    const query = { user_id: userId }
    const { data } = await api.get('/user/blocked/check', { query })
    return isObject(data) && data.is_blocked === false
  }
  const reply = await lookIfUnclear(await api.delete(path`/user/blocked/${userId}`), isFree)
  const { value = [] } = people.state
  if (reply.code !== 0) container.invalidate(blockedUsersProvider)
  else people.publish({ status: 'ready', value: value.filter((user) => user.userId !== userId) })
  return reply
}
