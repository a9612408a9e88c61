import type { Fields } from '@/core/utils/json'
import { type Cents, centsFrom } from '../money'

/** One membership on sale. */
export interface MembershipPlan {
  readonly id: number
  readonly name: string
  readonly description: string
  readonly isSuper: boolean
  readonly price: Cents
  readonly durationDays: number
  /** Names the state of the offer that the user saw; empty when the server does not count them. */
  readonly offerRevision: string
  readonly groupMaxMembers: number
  readonly groupCreationLimit: number
  readonly features: readonly string[]
}

export function membershipPlanFromJson(json: Fields): MembershipPlan {
  const name = json.text('name', '')
  return {
    id: json.integer('id', 0),
    name,
    description: json.text('description', ''),
    isSuper: isSuper(json, name),
    price: centsFrom(json, 'price', 0),
    durationDays: json.integer('duration_days', 0),
    offerRevision: json.text('offer_revision', ''),
    groupMaxMembers: json.integer('group_max_members', 0),
    groupCreationLimit: json.integer('group_creation_limit', 0),
    features: (json.list('features') ?? []).map(String),
  }
}

/** Older servers name no tier. */
function isSuper(json: Fields, name: string): boolean {
  const tier = json.text('tier', '')
  if (tier) return tier === 'super'
  const words = [json.text('slug', ''), name, json.text('badge_label', '')].join(' ')
  return /超级|超級|svip|super/i.test(words)
}
