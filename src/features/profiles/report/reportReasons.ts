import type { ComponentType } from 'react'
import type { Texts } from '@/core/i18n/localized'
import BlockIcon from '~icons/ic/round-block'
import CopyrightIcon from '~icons/ic/round-copyright'
import DangerIcon from '~icons/ic/round-dangerous'
import MailIcon from '~icons/ic/round-mail-outline'
import MoreIcon from '~icons/ic/round-more-horiz'
import PersonOffIcon from '~icons/ic/round-person-off'
import WarningIcon from '~icons/ic/round-warning-amber'

interface Reason {
  readonly Icon: ComponentType
  readonly title: Texts
}

/** By the words that the server knows, in the order in which they are offered. */
export const reportReasons = {
  spam: { Icon: MailIcon, title: { zhCN: '垃圾信息', zhTW: '垃圾訊息', en: 'Spam' } },
  fake: {
    Icon: WarningIcon,
    title: {
      zhCN: '虚假信息/诈骗',
      zhTW: '虛假資訊／詐騙',
      en: 'False Information / Scam',
    },
  },
  violence: {
    Icon: DangerIcon,
    title: {
      zhCN: '暴力或危险内容',
      zhTW: '暴力或危險內容',
      en: 'Violence or Dangerous Content',
    },
  },
  porn: { Icon: BlockIcon, title: { zhCN: '色情内容', zhTW: '色情內容', en: 'Sexual Content' } },
  harassment: {
    Icon: PersonOffIcon,
    title: { zhCN: '骚扰或欺凌', zhTW: '騷擾或霸凌', en: 'Harassment or Bullying' },
  },
  copyright: {
    Icon: CopyrightIcon,
    title: { zhCN: '侵犯版权', zhTW: '侵犯版權', en: 'Copyright Infringement' },
  },
  other: { Icon: MoreIcon, title: { zhCN: '其他', zhTW: '其他', en: 'Other' } },
} satisfies Record<string, Reason>

export type ReportReason = keyof typeof reportReasons
