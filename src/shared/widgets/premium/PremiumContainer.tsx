import type { ReactNode } from 'react'
import { PremiumThemeTokens } from '@/core/theme/PremiumThemeTokens'

interface Props {
  premiumType?: string
  borderRadius: number
  children: ReactNode
}

/** Puts the colours of a membership behind its member's row; others stay as they are. */
export function PremiumContainer({ premiumType, borderRadius, children }: Props) {
  if (!PremiumThemeTokens.hasThemedStyle(premiumType)) return children
  const colors = PremiumThemeTokens.of(premiumType).inlineChipGradient
  const background = `linear-gradient(90deg, ${colors.join(', ')})`
  return <div style={{ borderRadius, background }}>{children}</div>
}
