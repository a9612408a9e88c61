import { localized } from '@/core/i18n/localized'
import { localizeServerMessage } from '@/domain/api/localizeServerMessage'
import { isRefused } from '@/domain/chatService/isRefused'
import type { MessageList } from '../list/MessageList'
import { locationLabel } from '../texts/messageTexts'
import { markFailed, markSent, ownRow, post, stage, withdraw } from './outgoing'

export interface LocationToSend {
  readonly latitude: number
  readonly longitude: number
  readonly title?: string
  readonly address?: string
  readonly burnAfterRead?: boolean
  readonly burnAfterSeconds?: number
}

/** Answers the text to show when it failed, else undefined. */
export async function sendLocation(
  list: MessageList,
  { title, address, ...place }: LocationToSend,
): Promise<string | undefined> {
  const content = title?.trim() || address?.trim() || locationLabel()
  const row = ownRow(list, { type: 'location', content, locationTitle: title, address, ...place })
  stage(list, row)
  const reply = await post(list, row)
  if (reply.code === 0 && reply.data) {
    markSent(list, row.id, reply.data)
    return undefined
  }
  console.debug(`[Location] sendMessage failed: code=${reply.code}, message=${reply.message}`)
  if (isRefused(reply)) {
    withdraw(list, row.id)
    return localizeServerMessage(reply.message, refused)
  }
  if (list.row(row.id)?.status === 'sending') markFailed(list, row.id)
  return localized(unreachable)
}

const refused = {
  zhCN: '发送位置失败，请稍后再试',
  zhTW: '發送位置失敗，請稍後再試',
  en: 'Failed to send location, please try again later',
}

const unreachable = {
  zhCN: '发送位置失败，请检查网络后重试',
  zhTW: '發送位置失敗，請檢查網路後重試',
  en: 'Failed to send location. Check your network and try again',
}
