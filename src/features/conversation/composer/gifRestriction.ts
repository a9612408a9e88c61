import { localized } from '@/core/i18n/localized'
import type { Chat } from '@/domain/chatService/models/Chat'
import type { MuteStatus } from '@/domain/chatService/models/MuteStatus'
import { muteNotice, rulesAgainstWriting } from './silence'

interface Circumstances {
  readonly burnAfterRead: boolean
  /** Undefined while unknown. */
  readonly chat: Chat | undefined
  /** Only groups have one. */
  readonly mute: () => MuteStatus | undefined
  /** Milliseconds since 1970. */
  readonly now: number
}

/** Why no GIF may go out now. It plays in step for everybody, which one that burns could not. */
export function gifRestriction(circumstances: Circumstances): string | undefined {
  const { burnAfterRead, chat, mute, now } = circumstances
  if (burnAfterRead) return localized(gifsStay)
  if (chat?.type !== 'group') return undefined
  const isMuted = rulesAgainstWriting(chat) ?? muteNotice(mute(), now)
  return isMuted && localized(muted)
}

const gifsStay = {
  zhCN: '请先关闭阅后即焚',
  zhTW: '請先關閉閱後即焚',
  en: 'Turn off disappearing messages first',
}

const muted = {
  zhCN: '当前被禁言，无法发送',
  zhTW: '目前被禁言，無法傳送',
  en: 'You are muted in this group',
}
