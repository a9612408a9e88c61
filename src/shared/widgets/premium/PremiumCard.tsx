import type { CSSProperties, ReactNode } from 'react'
import { PremiumThemeTokens } from '@/core/theme/PremiumThemeTokens'
import styles from './PremiumCard.module.css'

interface Props {
  premiumType?: string
  borderRadius: number
  /** From the top left to the bottom right. */
  gradientColors: readonly string[]
  children: ReactNode
}

/** A card in a membership's colours; a light runs over those of paying members. */
export function PremiumCard({ premiumType, borderRadius, gradientColors, children }: Props) {
  const isPaid = PremiumThemeTokens.isPremium(premiumType)
  const look: Record<string, string | number> = {
    '--accent': PremiumThemeTokens.of(premiumType).accent,
    borderRadius: `${borderRadius}px`,
    backgroundImage: `linear-gradient(to bottom right, ${gradientColors.join(', ')})`,
  }
  return (
    <div
      className={styles.card}
      data-plan={isPaid ? premiumType : 'none'}
      style={look as CSSProperties}
    >
      <div className={styles.content}>{children}</div>
      {isPaid && <div className={styles.shine} />}
    </div>
  )
}
