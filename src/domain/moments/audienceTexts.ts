import type { Texts } from '@/core/i18n/localized'
import type { MomentVisibility } from './Moment'

/** Who may see a moment. */
export const audienceTexts: Readonly<Record<MomentVisibility, Texts>> = {
  public: { zhCN: '公开', zhTW: '公開', en: 'Public' },
  contacts: { zhCN: '好友可见', zhTW: '好友可見', en: 'Friends only' },
  selected: { zhCN: '部分可见', zhTW: '部分可見', en: 'Selected Contacts' },
  private: { zhCN: '私密', zhTW: '私密', en: 'Private' },
}
