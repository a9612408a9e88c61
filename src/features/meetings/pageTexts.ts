import type { Texts } from '@/core/i18n/localized'

/** Words that several parts of the page use. */
export const pageTexts = {
  untitled: { zhCN: '群会议', zhTW: '群會議', en: 'Group Meeting' },
  connected: { zhCN: '已连接', zhTW: '已連線', en: 'Connected' },
  connecting: { zhCN: '连接中', zhTW: '連線中', en: 'Connecting' },
  off: { zhCN: '未连接', zhTW: '未連線', en: 'Disconnected' },
  participant: { zhCN: '参会者', zhTW: '與會者', en: 'Participant' },
} satisfies Record<string, Texts>

const statuses: Readonly<Record<string, Texts>> = {
  active: { zhCN: '进行中', zhTW: '進行中', en: 'In Progress' },
  ended: { zhCN: '已结束', zhTW: '已結束', en: 'Ended' },
}

/** What the client does not know is shown as it comes. */
export const meetingStatus = (status: string): Texts =>
  statuses[status] ?? { zhCN: status, zhTW: status, en: status }
