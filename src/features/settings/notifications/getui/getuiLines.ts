import { localDateTimeText } from '@/core/utils/dates'
import type { GetuiDiagnostics } from '@/domain/alerts/pushes/GetuiDiagnostics'
import type { GetuiTest } from './getuiTestProvider'
import { type GetuiWords, getuiText } from './getuiText'

interface Known {
  readonly diagnostics?: GetuiDiagnostics | undefined
  readonly hasFailed: boolean
  readonly test?: GetuiTest | undefined
}

/** What the panel tells, line by line. */
export function getuiLines({ diagnostics, hasFailed, test }: Known): string[] {
  const { checkedAt = 0, receivedAt = 0, error = '' } = diagnostics ?? {}
  const received = receivedAt > 0 ? timeText(receivedAt) : getuiText(texts.none)
  const lines = [
    getuiText(texts.localOnly),
    checkedAt > 0 && `${getuiText(texts.updated)} ${timeText(checkedAt)}`,
    ...(diagnostics ? deviceLines(diagnostics) : []),
    (hasFailed || error !== '') && getuiText(issues.get(error) ?? texts.unavailable),
    ...(test ? testLines(test) : []),
    `${getuiText(texts.received)}：${received}`,
    getuiText(texts.vendor),
  ]
  return lines.filter((line) => line !== false)
}

function deviceLines(diagnostics: GetuiDiagnostics) {
  const { hasCid, hwTokenSubmitted, notificationsEnabled } = diagnostics
  const submitted = hwTokenSubmitted ? texts.submitted : texts.notSubmitted
  return [
    getuiText(hasCid ? texts.hasId : texts.noId),
    hwTokenSubmitted !== undefined && getuiText(submitted),
    notificationsEnabled === false && getuiText(texts.notAllowed),
  ]
}

function testLines({ isDirect, wasOnline, sentAt }: GetuiTest) {
  const words = [
    `${getuiText(texts.lastTest)} ${timeText(sentAt)}`,
    getuiText(isDirect ? texts.direct : texts.automatic),
    getuiText(wasOnline ? texts.wasOnline : texts.wasOffline),
  ]
  return [words.join(' · '), isDirect && !wasOnline && getuiText(texts.queued)]
}

/** What has happened on the phone, in the order in which it tells. */
export function getuiHistory({ events }: GetuiDiagnostics): string {
  const lines = events.flatMap(({ at, code }) => {
    const words = happenings.get(code)
    return words ? [`${timeText(at)}  ${getuiText(words)}`] : []
  })
  return lines.join('\n')
}

/** As in "03-07 09:05:02". */
const timeText = (time: number) =>
  localDateTimeText(new Date(time))
    .slice('2026-'.length, '2026-03-07T09:05:02'.length)
    .replace('T', ' ')

const checkAgain = {
  zh: '未能确认连接，请重新检查。',
  en: 'Could not confirm connection. Check again.',
}

const issues = new Map([
  [
    'invalid_payload',
    { zh: '最近一条推送未通过校验。', en: 'The last payload failed validation.' },
  ],
  ['query_failed', checkAgain],
  ['query_timeout', checkAgain],
])

const texts = {
  localOnly: {
    zh: '这里显示本机 SDK 状态，不代表云端仍在线或消息已送达。',
    en: 'Local SDK status only. This does not confirm server connectivity or delivery.',
  },
  updated: { zh: '最近状态更新', en: 'Last status update' },
  hasId: { zh: '已获取设备标识', en: 'Device ID available' },
  noId: { zh: '等待设备标识', en: 'Waiting for device ID' },
  submitted: {
    zh: '华为令牌已提交给本机个推 SDK，云端状态未知。',
    en: 'Huawei token submitted to the local SDK. Cloud status unknown.',
  },
  notSubmitted: {
    zh: '本机暂无华为令牌提交记录。',
    en: 'No local Huawei token submission recorded.',
  },
  notAllowed: {
    zh: '请在系统设置中允许消息通知。',
    en: 'Allow message notifications in system settings.',
  },
  unavailable: {
    zh: '个推连接不可用，请尝试重连。',
    en: 'Getui unavailable. Try reconnecting.',
  },
  lastTest: { zh: '上次测试', en: 'Last test' },
  direct: { zh: '仅自有通道', en: 'Direct only' },
  automatic: { zh: '自动通道', en: 'Automatic' },
  wasOnline: { zh: '提交时在线', en: 'Online at submission' },
  wasOffline: { zh: '提交时离线', en: 'Offline at submission' },
  queued: {
    zh: '本次仅排队，尚未确认送达，不转厂商通道。',
    en: 'Queued only. Delivery unconfirmed; no vendor fallback for this test.',
  },
  received: { zh: '最近收到个推透传', en: 'Last direct Getui payload' },
  none: { zh: '暂无记录', en: 'None yet' },
  vendor: {
    zh: '个推离线时仍可能收到厂商通知。提交不代表送达，厂商通知不计入透传记录，请查看通知栏。',
    en: 'Vendor notifications may arrive even when Getui is offline. Submission does not confirm delivery. Check the notification tray; vendor alerts are not counted above.',
  },
} satisfies Record<string, GetuiWords>

const happenings = new Map(
  Object.entries({
    network_ready: { zh: '网络可用', en: 'Network available' },
    network_lost: { zh: '网络不可用', en: 'Network unavailable' },
    screen_on: { zh: '亮屏', en: 'Screen on' },
    screen_off: { zh: '熄屏', en: 'Screen off' },
    trial_start: { zh: '已申请限时保持运行', en: 'Timed CPU request started' },
    trial_stop: { zh: '已停止增强', en: 'Trial stopped' },
    trial_expired: { zh: '增强已到期', en: 'Trial expired' },
    trial_failed: { zh: '增强请求未生效', en: 'Trial request failed' },
    unlocked: { zh: '解锁', en: 'Unlocked' },
    idle_exit: { zh: '退出省电休眠', en: 'Left idle mode' },
    retry: { zh: '准备重试', en: 'Retry' },
    service_attached: { zh: '后台服务已连接', en: 'Service attached' },
    start: { zh: '启动推送', en: 'Starting push' },
    reconnect: { zh: '请求重连', en: 'Reconnect requested' },
    init_failed: { zh: '初始化失败', en: 'Initialization failed' },
    probe: { zh: '查询连接', en: 'Checking connection' },
    query_failed: { zh: '查询失败', en: 'Query failed' },
    query_timeout: { zh: '查询超时', en: 'Query timed out' },
    sdk_online: { zh: '本机 SDK 报告在线', en: 'SDK reports online' },
    sdk_offline: { zh: '本机 SDK 报告离线', en: 'SDK reports offline' },
    received: { zh: '收到个推透传', en: 'Direct payload received' },
  }),
)
