interface PremiumColors {
  readonly accent: string
  readonly glow: string
  readonly avatarRingGradient: readonly string[]
  readonly inlineChipGradient: readonly string[]
}

const styles = new Map<string | undefined, PremiumColors>([
  [
    'yearly',
    {
      accent: '#e7c469',
      glow: '#d4a64a',
      avatarRingGradient: ['#fff1b8', '#ffd76a', '#ffb800', '#8a5a00'],
      inlineChipGradient: ['#e7c46944', '#b78a3224', '#0d0a0516'],
    },
  ],
  [
    'quarterly',
    {
      accent: '#7c7cff',
      glow: '#5b5ffb',
      avatarRingGradient: ['#b8a8ff', '#7c7cff', '#4f46e5', '#00c2ff'],
      inlineChipGradient: ['#7c7cff22', '#4f46e51a', '#00c2ff16'],
    },
  ],
  [
    'warning',
    {
      accent: '#f59e0b',
      glow: '#f59e0b',
      avatarRingGradient: ['#fde68a', '#f59e0b', '#fb923c'],
      inlineChipGradient: ['#f59e0b26', '#fb923c1e'],
    },
  ],
  [
    'neutral',
    {
      accent: '#64748b',
      glow: '#94a3b8',
      avatarRingGradient: ['#e2e8f0', '#94a3b8', '#64748b'],
      inlineChipGradient: ['#94a3b824', '#64748b1a'],
    },
  ],
])

const otherwise: PremiumColors = {
  accent: '#238659',
  glow: '#238659',
  avatarRingGradient: ['#60a5fa', '#22d3ee', '#a78bfa'],
  inlineChipGradient: ['#6366f11a', '#38bdf814'],
}

type StyleKey = string | undefined

/** Colours of memberships ("yearly", "quarterly") and of states ("warning", "neutral"). */
export const PremiumThemeTokens = {
  isYearly: (key: StyleKey) => key === 'yearly',
  isPremium: (key: StyleKey) => key === 'yearly' || key === 'quarterly',
  isSemanticState: (key: StyleKey) => key === 'warning' || key === 'neutral',
  hasThemedStyle: (key: StyleKey) => styles.has(key),
  of: (key: StyleKey) => styles.get(key) ?? otherwise,
}
