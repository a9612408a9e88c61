import type { Texts } from '@/core/i18n/localized'

export const redPacketSheetTexts = {
  me: { zhCN: '我', zhTW: '我', en: 'Me' },
  friend: { zhCN: '好友', zhTW: '好友', en: 'Friend' },
  ofSender: { zhCN: '的红包', zhTW: '的紅包', en: "'s red packet" },
  myGroupPacket: { zhCN: '我发出的群红包', zhTW: '我發出的群紅包', en: 'My Group Red Packet' },
  myPacket: { zhCN: '我发出的红包', zhTW: '我發出的紅包', en: 'My Red Packet' },
  unknown: {
    zhCN: '暂时无法核实这个红包',
    zhTW: '暫時無法核實這個紅包',
    en: 'This red packet could not be verified.',
  },
  addedToBalance: { zhCN: '已存入余额', zhTW: '已存入餘額', en: 'Added to balance' },
  finished: { zhCN: '红包已被领完', zhTW: '紅包已被領完', en: 'Red packet fully claimed' },
  expired: { zhCN: '红包已过期', zhTW: '紅包已過期', en: 'Red packet expired' },
  open: { zhCN: '开', zhTW: '開', en: 'Open' },
  sent: { zhCN: '已发出', zhTW: '已發出', en: 'Sent' },
  notClaimed: { zhCN: '领取失败', zhTW: '領取失敗', en: 'Failed to claim' },
  details: { zhCN: '红包详情', zhTW: '紅包詳情', en: 'Red Packet Details' },
  amount: { zhCN: '红包金额', zhTW: '紅包金額', en: 'Amount' },
  count: { zhCN: '红包个数', zhTW: '紅包個數', en: 'Count' },
  pieces: { zhCN: '个', zhTW: '個', en: '' },
  claimed: { zhCN: '已领取', zhTW: '已領取', en: 'Claimed' },
  type: { zhCN: '类型', zhTW: '類型', en: 'Type' },
  lucky: { zhCN: '拼手气红包', zhTW: '拼手氣紅包', en: 'Lucky Red Packet' },
} satisfies Record<string, Texts>
