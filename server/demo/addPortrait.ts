import type { User } from '../world/Users'
import type { World } from '../world/World'
import { demoAccounts } from './accounts'
import { drawPortrait } from './drawPortrait'

/** Drawn once, however many worlds a test run makes. */
const portraits = demoAccounts.map(({ look }) => drawPortrait(look))

/** Gives a demo account its picture, and anybody else the likeness of one. */
export function addPortrait({ uploads }: World, user: User): void {
  const own = demoAccounts.findIndex(({ username }) => username === user.username)
  const bytes = portraits[own < 0 ? user.id % portraits.length : own]!
  user.avatar = uploads.save({ folder: 'avatars', fileName: `avatar_${user.id}_1.png`, bytes }).path
}
