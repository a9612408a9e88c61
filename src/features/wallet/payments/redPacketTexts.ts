import type { Texts } from '@/core/i18n/localized'

export const redPacketTexts = {
  title: { zhCN: '发红包', zhTW: '發紅包', en: 'Send Red Packet' },
  groupTitle: { zhCN: '发群红包', zhTW: '發群紅包', en: 'Group Red Packet' },
  sendTo: { zhCN: '发给', zhTW: '發給', en: 'Send to' },
  groupLabel: { zhCN: '群红包', zhTW: '群紅包', en: 'Group Packet' },
  amount: { zhCN: '红包金额', zhTW: '紅包金額', en: 'Red Packet Amount' },
  count: { zhCN: '红包个数', zhTW: '紅包個數', en: 'Packet Count' },
  pieces: { zhCN: '个', zhTW: '個', en: '' },
  type: { zhCN: '红包类型', zhTW: '紅包類型', en: 'Packet Type' },
  lucky: { zhCN: '拼手气', zhTW: '拼手氣', en: 'Lucky' },
  normal: { zhCN: '普通', zhTW: '普通', en: 'Normal' },
  greetingLabel: { zhCN: '祝福语', zhTW: '祝福語', en: 'Greeting' },
  greeting: {
    zhCN: '恭喜发财，大吉大利',
    zhTW: '恭喜發財，大吉大利',
    en: 'Best wishes and good luck',
  },
  send: { zhCN: '发 {amount} 红包', zhTW: '發 {amount} 紅包', en: 'Send {amount}' },
  fill: { zhCN: '塞钱进红包', zhTW: '放錢進紅包', en: 'Put Money in Packet' },
  confirm: { zhCN: '确认支付', zhTW: '確認支付', en: 'Confirm Payment' },
  packets: {
    zhCN: '{count}个红包',
    zhTW: '{count}個紅包',
    en: '{count} red {count:packet|packets}',
  },
  noCount: {
    zhCN: '请输入红包个数',
    zhTW: '請輸入紅包個數',
    en: 'Enter the number of red packets',
  },
} satisfies Record<string, Texts>
