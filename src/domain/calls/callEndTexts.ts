import { localized, type Texts } from '@/core/i18n/localized'
import { callTexts } from './callTexts'

type Reasons = ReadonlyMap<string, Texts>

const noAnswer = { zhCN: '对方无应答', zhTW: '對方無應答', en: 'No answer' }
const disconnected = { zhCN: '通话已断开', zhTW: '通話已斷開', en: 'The call was disconnected.' }

const ownReasons: Reasons = new Map([
  ['answer_timeout', noAnswer],
  ['connection_timeout', callTexts.failed],
  [
    'network_error',
    {
      zhCN: '网络连接中断，通话已结束',
      zhTW: '網路連線中斷，通話已結束',
      en: 'Your connection was lost. The call has ended.',
    },
  ],
  [
    'remote_network_timeout',
    {
      zhCN: '对方网络中断，通话已结束',
      zhTW: '對方網路中斷，通話已結束',
      en: 'The other person lost the connection. The call has ended.',
    },
  ],
  [
    'answered_elsewhere',
    { zhCN: '已在其他设备接听', zhTW: '已在其他裝置接聽', en: 'Answered on another device' },
  ],
  ['rtc_forced_exit', disconnected],
  ['rtc_session_conflict', disconnected],
  ['rtc_session_lease_lost', disconnected],
  ['rtc_credentials_timeout', disconnected],
  ['rtc_credentials_lost', disconnected],
])

const remoteReasons: Reasons = new Map([
  ['decline', { zhCN: '对方已拒绝', zhTW: '對方已拒絕', en: 'Call declined' }],
  ['busy', { zhCN: '对方忙线中', zhTW: '對方忙線中', en: 'The other person is busy.' }],
  ['timeout', noAnswer],
  ['dismissed', noAnswer],
  ['blocked', noAnswer],
])

/** Why this device ended a call; empty when that is plain. */
export const ownEndText = (reason: string): string => textOf(ownReasons.get(reason))

/** Why the other party or the server ended a call; empty when they just hung up. */
export function remoteEndText(reason: string): string {
  const isPlain = reason === 'hangup' || reason === 'cancelled'
  return textOf(remoteReasons.get(reason) ?? (isPlain ? undefined : disconnected))
}

const textOf = (texts: Texts | undefined) => (texts ? localized(texts) : '')
