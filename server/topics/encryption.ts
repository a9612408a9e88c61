import type { SignedInCall } from '../http/Call'
import type { Routes } from '../http/Router'
import { membership } from './membership'

export const encryptionRoutes: Routes = {
  'PUT /user/e2ee/device-key': registerKey,
  'GET /message/e2ee/device-keys': listKeys,
}

function registerKey({ world, user, session, body }: SignedInCall) {
  const { id, type } = session.device
  world.deviceKeys.set(`${user.uuid} ${id}`, {
    user_id: user.uuid,
    device_id: id,
    device_type: type,
    algo: body.text('algo'),
    public_key: body.text('public_key'),
  })
}

/** The keys of all members, the asking device's own among them. */
function listKeys({ world, user, query }: SignedInCall) {
  const { chat } = membership(world, query.text('chat_id'), user)
  const devices = [...world.deviceKeys.values()].filter((key) => chat.members.has(key.user_id))
  return { members: [...chat.members.keys()], devices }
}
