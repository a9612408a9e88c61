import { type Fields, isObject, readEach } from '@/core/utils/json'
import { ApiConfig } from '@/domain/api/ApiConfig'

/** Somebody wants to become somebody's contact. */
export interface FriendRequest {
  readonly id: number
  /** Sent to the user, not by the user. */
  readonly incoming: boolean
  /** "pending", "accepted" or "rejected". */
  readonly status: string
  /** The other person. */
  readonly name: string
  readonly userUuid: string | undefined
  readonly avatar: string | undefined
  /** What the sender wrote about themselves. */
  readonly message: string
}

function read(json: Fields): FriendRequest {
  return {
    id: json.integer('id', 0),
    incoming: json.isTrue('incoming'),
    status: json.anyText('status', ''),
    name: json.text('name', ''),
    userUuid: json.text('user_uuid'),
    avatar: ApiConfig.getMediaUrl(json.text('avatar')) || undefined,
    message: json.text('message', ''),
  }
}

/** Reads the server's list, which may stand in an object. */
export function parseFriendRequests(data: unknown): FriendRequest[] {
  const list = isObject(data) && 'list' in data ? data.list : data
  if (list === undefined || list === null) return []
  if (!Array.isArray(list)) throw new Error('好友申请格式错误')
  return readEach(list, read)
}

/** The user has to answer it. */
export function isPendingForUser({ incoming, status }: FriendRequest): boolean {
  return incoming && status === 'pending'
}
