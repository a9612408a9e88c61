import type { Moment } from './Moment'
import type { World } from './World'

export function maySeeMoment(world: World, userId: string, moment: Moment): boolean {
  if (moment.userId === userId || moment.visibility === 1) return true
  return moment.visibility === 2 && world.contacts.areFriends(moment.userId, userId)
}
