import { fill, localized } from '@/core/i18n/localized'
import type { MembershipBundle } from '@/domain/wallet/membership/MembershipBundle'
import type { MembershipPlan } from '@/domain/wallet/membership/MembershipPlan'
import { membershipTexts as texts } from './membershipTexts'

const memberLimit = /^建?群人数上限[：:]?\s*([0-9]+)\s*人?$/
const groupLimit = /^可创建\s*([0-9]+)\s*个(?:超级)?群$/

/** What a plan brings. Limits come first, unless the plan's own words name them already. */
export function planLines(
  { groupMaxMembers, groupCreationLimit, features }: MembershipPlan,
  { sharedLimits }: MembershipBundle,
): readonly string[] {
  const isNamed = (pattern: RegExp, count: number) =>
    features.some((line) => Number(pattern.exec(line)?.[1]) === count)
  const members = groupMaxMembers > 0 && !isNamed(memberLimit, groupMaxMembers)
  const groups =
    groupCreationLimit > 0 &&
    !isNamed(groupLimit, groupCreationLimit) &&
    !sharedLimits.has('owned_groups')
  return [
    ...(members ? [fill(localized(texts.memberLimit), { count: groupMaxMembers })] : []),
    ...(groups ? [fill(localized(texts.groupLimit), { count: groupCreationLimit })] : []),
    ...features,
  ]
}

/** Two tiers may bear the same name. */
export function planTitle(plan: MembershipPlan, plans: readonly MembershipPlan[]): string {
  const hasTwin = plans.some(
    ({ id, name, isSuper }) => id !== plan.id && name === plan.name && isSuper !== plan.isSuper,
  )
  const tier = localized(plan.isSuper ? texts.superTier : texts.standardTier)
  return hasTwin ? `${tier} · ${plan.name}` : plan.name
}
