/*
 * Serves the cover picture of a user's moments and lets the owner replace or clear it. Reading
 * hands out a version, which a change must send back and then raises by one.
 */
import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'

export const momentCoverRoutes: Routes = {
  'GET /moment/cover': showCover,
  'POST /moment/cover': changeCover,
}

function showCover({ world, user, query }: SignedInCall) {
  // An absent or unknown user_id falls back to the caller's own cover.
  const author = world.users.find(query.optionalText('user_id') ?? '') ?? user
  const { image, version } = coverOf(world, author.uuid)
  return { image: image?.toString('base64') ?? null, version }
}

/** Refused when another device has changed it since this one has read it. */
function changeCover({ world, user, body, file }: SignedInCall) {
  const { version } = coverOf(world, user.uuid)
  if (body.text('owner') !== user.uuid) throw new Refusal(403, '没有操作权限')
  // When two devices have both read version 3, the first change stores 4; the second still sends 3
  // and gets a 409.
  if (body.integer('version') !== version) throw new Refusal(409, '封面已更新')
  const image = body.text('reset') === '1' ? undefined : file?.bytes
  world.moments.covers.set(user.uuid, { image, version: version + 1 })
}

const coverOf = (world: SignedInCall['world'], userId: string) =>
  world.moments.covers.get(userId) ?? { image: undefined, version: 0 }
