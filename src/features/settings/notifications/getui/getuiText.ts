import { localized } from '@/core/i18n/localized'

export interface GetuiWords {
  readonly zh: string
  readonly en: string
}

/** What concerns Getui is written in simplified signs alone. */
export const getuiText = ({ zh, en }: GetuiWords): string => localized({ zhCN: zh, zhTW: zh, en })
