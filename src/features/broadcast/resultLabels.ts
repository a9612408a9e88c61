import { localized, type Texts } from '@/core/i18n/localized'
import { type BroadcastResult, broadcastResults } from '@/domain/broadcast/BroadcastResult'

export const resultLabel = (result: BroadcastResult) => localized(labels[result])

/** How many there are of each, such as "Sent 2 · Queued 0 · Failed 1". */
export function resultSummary(results: readonly BroadcastResult[]): string {
  const counts = broadcastResults.map((result) => ({
    result,
    count: results.filter((other) => other === result).length,
  }))
  return counts
    .filter(({ result, count }) => count > 0 || alwaysCounted.includes(result))
    .map(({ result, count }) => `${resultLabel(result)} ${count}`)
    .join(' · ')
}

const alwaysCounted: readonly BroadcastResult[] = ['sent', 'queued', 'failed']

const labels: Readonly<Record<BroadcastResult, Texts>> = {
  sent: { zhCN: '已发送', zhTW: '已發送', en: 'Sent' },
  queued: { zhCN: '待发送', zhTW: '待發送', en: 'Queued' },
  failed: { zhCN: '失败', zhTW: '失敗', en: 'Failed' },
  unknown: { zhCN: '待核对', zhTW: '待核對', en: 'Unconfirmed' },
  pending: { zhCN: '未发送', zhTW: '未傳送', en: 'Not sent' },
}
