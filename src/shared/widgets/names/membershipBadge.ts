interface Badge {
  readonly label: string
  readonly picture: string
}

const vip: Badge = { label: 'VIP', picture: '/assets/icons/vip_common.png' }
const svip: Badge = { label: 'SVIP', picture: '/assets/icons/vip_super.png' }

const WITHOUT_BADGE = ['', 'none', 'free', 'neutral', 'warning', '0']

/** The sign beside the name of a paying member. */
export function membershipBadge(premiumType: string | null | undefined): Badge | undefined {
  const key = (premiumType ?? '').trim().toLowerCase()
  if (WITHOUT_BADGE.includes(key)) return undefined
  return /超级|超級|svip|super/.test(key) ? svip : vip
}
