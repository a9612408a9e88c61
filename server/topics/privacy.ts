/*
 * Lets a signed-in user read and change who may see or find them. Both routes work on the caller's
 * own user record. A change replaces the whole `privacy` object, and a field that the body leaves
 * out keeps its current value through `??`. The device lock sits beside that object, on the user
 * itself.
 */
import type { SignedInCall } from '../http/Call'
import type { Fields } from '../http/Fields'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { audiences } from '../world/Privacy'
import { phoneOf } from './codes'

export const privacyRoutes: Routes = {
  'GET /user/privacy': showPrivacy,
  'PUT /user/privacy': changePrivacy,
}

function showPrivacy({ user }: SignedInCall) {
  const { privacy } = user
  return {
    last_seen_visibility: privacy.lastSeenVisibility,
    phone_visibility: privacy.phoneVisibility,
    group_invite_permission: '所有人',
    allow_phone_search: privacy.allowPhoneSearch,
    allow_short_id_search: privacy.allowShortIdSearch,
    device_lock_enabled: user.hasDeviceLock,
    two_step_enabled: false,
    auto_delete_account: '6_months',
  }
}

function changePrivacy({ user, body }: SignedInCall) {
  const { privacy } = user
  const deviceLock = body.optionalFlag('device_lock_enabled')
  // Without a number for the codes, nobody could sign in on another device.
  if (deviceLock) phoneOf(user)
  // The new object is complete before it is assigned, so an unknown audience, refused while it is
  // being built, leaves the settings and the device lock as they were.
  user.privacy = {
    lastSeenVisibility: audience(body, 'last_seen_visibility') ?? privacy.lastSeenVisibility,
    phoneVisibility: audience(body, 'phone_visibility') ?? privacy.phoneVisibility,
    allowPhoneSearch: body.optionalFlag('allow_phone_search') ?? privacy.allowPhoneSearch,
    allowShortIdSearch: body.optionalFlag('allow_short_id_search') ?? privacy.allowShortIdSearch,
  }
  user.hasDeviceLock = deviceLock ?? user.hasDeviceLock
}

/**
 * An absent field gives undefined, not a refusal, and the caller then falls back to the old value.
 */
function audience(body: Fields, name: string): string | undefined {
  const value = body.optionalText(name)
  if (value !== undefined && !audiences.includes(value)) throw new Refusal(400, '参数错误')
  return value
}
