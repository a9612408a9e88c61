import type { SignedInCall } from '../http/Call'
import type { Routes } from '../http/Router'

export const bulletinRoutes: Routes = {
  'GET /user-settings/bulletins': listBulletins,
  'POST /user-settings/bulletins/read': ({ world, user, body }) =>
    world.bulletins.markRead(user.uuid, body.integer('id')),
}

const pageSize = 20

function listBulletins({ world, user, query }: SignedInCall) {
  const { all, banner } = world.bulletins
  const before = query.integer('before', Number.MAX_SAFE_INTEGER)
  const older = all.filter((bulletin) => bulletin.id < before)
  const list = older.slice(0, pageSize).map(({ createdAt, ...bulletin }) => ({
    ...bulletin,
    created_at: createdAt.toISOString(),
  }))
  return {
    banner,
    pin_first: false,
    list,
    unread: world.bulletins.unread(user.uuid),
    more: older.length > pageSize,
  }
}
