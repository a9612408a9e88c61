import type { ReactNode } from 'react'
import { localized } from '@/core/i18n/localized'
import { audienceTexts } from '@/domain/moments/audienceTexts'
import type { MomentVisibility } from '@/domain/moments/Moment'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import LockIcon from '~icons/ic/outline-lock'
import PeopleIcon from '~icons/ic/outline-people'
import PersonIcon from '~icons/ic/outline-person'
import WorldIcon from '~icons/ic/outline-public'
import ChevronIcon from '~icons/ic/round-chevron-right'
import { useWriting } from './Composing'
import styles from './OptionRow.module.css'

/** Who will see the moment. */
export function AudienceRow() {
  const { writing, written, isBusy } = useWriting()
  const choose = async () => {
    const audience = await pickAudience(written.audience)
    if (audience) writing.choose({ audience })
  }
  return (
    <button type="button" className={styles.row} disabled={isBusy} onClick={choose}>
      {icons[written.audience]}
      <span className={styles.title}>
        {localized({ zhCN: '谁可以看', zhTW: '誰可以看', en: 'Who can see this' })}
      </span>
      <span className={styles.value}>{localized(audienceTexts[written.audience])}</span>
      <ChevronIcon className={styles.chevron} />
    </button>
  )
}

const pickAudience = (current: MomentVisibility) =>
  showActionSheet<MomentVisibility>({
    title: localized({ zhCN: '谁可以看', zhTW: '誰可以看', en: 'Who can view this' }),
    actions: (['contacts', 'public', 'private'] as const).map((audience) => ({
      label: localized(audienceTexts[audience]),
      icon: icons[audience],
      isCurrent: audience === current,
      onTap: () => audience,
    })),
  })

const icons: Readonly<Record<MomentVisibility, ReactNode>> = {
  public: <WorldIcon />,
  contacts: <PeopleIcon />,
  selected: <PersonIcon />,
  private: <LockIcon />,
}
