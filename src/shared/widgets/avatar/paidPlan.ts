export type PaidPlan = 'yearly' | 'quarterly'

/** The paid plan that a membership key of the server means, if any. */
export function paidPlan(premiumType: string | null | undefined): PaidPlan | undefined {
  const key = (premiumType ?? '').trim().toLowerCase()
  if (key.includes('year') || key.includes('annual')) return 'yearly'
  if (key.includes('quarter') || key.includes('season')) return 'quarterly'
  return undefined
}
