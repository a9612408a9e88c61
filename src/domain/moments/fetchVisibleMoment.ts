import { anyText, Fields, isObject } from '@/core/utils/json'
import { path } from '@/core/utils/path'
import type { ApiClient } from '@/domain/api/ApiClient'
import type { User } from '@/domain/api/credentials/User'
import { type Moment, momentFromJson } from './Moment'

/** The moment as it is now, if it is shown and this user may see it. */
export async function fetchVisibleMoment(
  api: Pick<ApiClient, 'get'>,
  user: Pick<User, 'id'> | undefined,
  id: string,
): Promise<Moment | undefined> {
  if (!user || !id) return undefined
  const { code, data } = await api.get(path`/moment/${id}/detail`)
  if (code !== 0 || !isObject(data)) return undefined
  const { status, visibility } = data
  const author = anyText(data.user_id)
  if (anyText(data.id) !== id || status !== 1 || author === undefined) return undefined
  const isForOthers = visibility === 1 || visibility === 2
  const isForAuthor = visibility === 3 || visibility === 4
  if (!isForOthers && !(isForAuthor && author === anyText(user.id))) return undefined
  return momentFromJson(Fields.of(data))
}
