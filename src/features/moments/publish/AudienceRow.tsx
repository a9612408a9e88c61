import { localized } from '@/core/i18n/localized'
import { audienceTexts } from '@/domain/moments/audienceTexts'
import type { MomentVisibility } from '@/domain/moments/Moment'
import { showActionSheet } from '@/shared/widgets/MobileActionSheet'
import ChevronIcon from '~icons/ic/round-chevron-right'
import { audienceIcons } from '../layout/audienceIcons'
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
      {audienceIcons[written.audience]}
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
      icon: audienceIcons[audience],
      isCurrent: audience === current,
      onTap: () => audience,
    })),
  })
