import type { User } from '../world/Users'
import type { World } from '../world/World'

/** No vendor has such an id: clients then carry sound and pictures through this server's rooms. */
export const ownRooms = 'loopback'

/** What a device needs to enter the room of a call or meeting. */
export function roomCredentials(world: World, channel: string, user: User) {
  const { token, userId, expiresAt } = world.rooms.issuePass(channel, String(user.id))
  return {
    channel_name: channel,
    sdk_app_id: ownRooms,
    rtc_user_id: userId,
    user_sig: token,
    private_map_key: '',
    expires_at: Math.floor(expiresAt.getTime() / 1000),
  }
}
