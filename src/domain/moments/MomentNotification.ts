import type { Fields } from '@/core/utils/json'
import { authorFromJson } from './Moment'

/** That somebody likes a moment of the user, or has said something to it or to the user. */
export interface MomentNotification {
  /** Numbers of likes and of comments are counted apart; higher is newer. */
  readonly id: string
  readonly type: string
  readonly momentId: string
  readonly userId: string
  readonly userName: string
  readonly userAvatar?: string | undefined
  /** What was said. */
  readonly content: string
  /** The beginning of the moment. */
  readonly momentBrief: string
  readonly createdAt: Date | undefined
}

export const notificationFromJson = (json: Fields): MomentNotification => ({
  id: json.anyText('id', ''),
  type: json.text('type', ''),
  momentId: json.anyText('moment_id', ''),
  ...authorFromJson(json),
  content: json.text('content', ''),
  momentBrief: json.text('moment_brief', ''),
  createdAt: json.looseDate('created_at'),
})
