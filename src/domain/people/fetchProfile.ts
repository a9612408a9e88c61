import { Fields } from '@/core/utils/json'
import { path } from '@/core/utils/path'
import type { ApiClient } from '@/domain/api/ApiClient'
import { UserProfile } from './UserProfile'

/** What the server tells of a person; nothing when it knows nobody with this id, or does not answer. */
export async function fetchProfile(
  api: Pick<ApiClient, 'get'>,
  userId: string,
  signal?: AbortSignal,
): Promise<UserProfile | undefined> {
  try {
    const read = (value: unknown) => UserProfile.fromJson(Fields.of(value))
    const { code, data } = await api.get(path`/user/${userId}`, { read, signal })
    return code === 0 ? data : undefined
  } catch {
    // An id that no path can hold: cards, codes and links may say anything.
    return undefined
  }
}
