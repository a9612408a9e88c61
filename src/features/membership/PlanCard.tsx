import { fill, localized } from '@/core/i18n/localized'
import type { MembershipBundle } from '@/domain/wallet/membership/MembershipBundle'
import type { MembershipPlan } from '@/domain/wallet/membership/MembershipPlan'
import { moneyText } from '@/domain/wallet/money'
import CheckIcon from '~icons/ic/round-check'
import { membershipTexts as texts } from './membershipTexts'
import styles from './PlanCard.module.css'
import { planLines, planTitle } from './planLines'

interface Props {
  plan: MembershipPlan
  bundle: MembershipBundle
  isSelected: boolean
  disabled: boolean
  onSelect: () => void
}

const LOOKS = 4

export function PlanCard({ plan, bundle, isSelected, disabled, onSelect }: Props) {
  const classes = [styles.card, styles[`look${lookOf(plan, bundle.plans.indexOf(plan))}`]]
  return (
    <button
      type="button"
      className={classes.join(' ')}
      aria-pressed={isSelected}
      disabled={disabled}
      onClick={onSelect}
    >
      <span className={styles.details}>
        <strong className={styles.title}>{planTitle(plan, bundle.plans)}</strong>
        {planLines(plan, bundle).map((line) => (
          <span key={line} className={styles.line}>
            <CheckIcon />
            {line}
          </span>
        ))}
      </span>
      <span className={styles.price}>
        {moneyText(plan.price)}
        <small>{fill(localized(texts.days), { count: plan.durationDays })}</small>
      </span>
    </button>
  )
}

/** Known names keep their colour wherever they stand. */
function lookOf({ name }: MembershipPlan, index: number): number {
  const [, number = ''] = /^VIP\s*(\d+)$/i.exec(name.trim()) ?? []
  const known = ['1', '2', '3', '5'].indexOf(number)
  return known >= 0 ? known : index % LOOKS
}
