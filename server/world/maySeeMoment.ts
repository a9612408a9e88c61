import type { Moment } from './Moment'
import type { World } from './World'

export function maySeeMoment(world: World, userId: string, moment: Moment): boolean {
  if (moment.userId === userId) return true
  if (moment.status !== 1 || world.contacts.hasBlocked(moment.userId, userId)) return false
  if (moment.visibility === 1) return true
  return moment.visibility === 2 && world.contacts.areFriends(moment.userId, userId)
}
