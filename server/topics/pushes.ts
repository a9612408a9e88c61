/*
 * Keeps push tokens on the session, one for each channel, and the preview setting on the user. So
 * signing in elsewhere brings no tokens along, while the preview choice holds for all of the
 * user's devices. The getui routes for reading, changing and testing first pass through
 * `withGetui`, which demands a registered token.
 */
import type { SignedInCall } from '../http/Call'
import { RawReply } from '../http/RawReply'
import { Refusal } from '../http/Refusal'
import { open, type Routes } from '../http/Router'

/** What the server has to know for its pushes; it sends none. */
export const pushRoutes: Routes = {
  'POST /user/push-token': addToken,
  'DELETE /user/push-token': ({ session }) => session.pushTokens.clear(),
  'DELETE /user/push-token/getui': ({ session }) => void session.pushTokens.delete('getui'),
  'GET /user/push-token/getui/route': (call) => ({ direct_only: withGetui(call).isGetuiOnly }),
  'PUT /user/push-token/getui/route': setRoute,
  'POST /user/push-token/getui/test': sendTest,
  /** What the outside push service would answer. */
  'GET /getui/privacy/': open(
    () => new RawReply(200, { 'Content-Type': 'text/plain' }, 'Privacy policy'),
  ),
  'GET /user/push-settings': ({ user }) => ({ show_preview: user.showsPushPreview }),
  'PUT /user/push-settings': setPreview,
}

const channels = ['fcm', 'hms', 'xiaomi', 'oppo', 'getui']

function addToken({ session, body }: SignedInCall) {
  const channel = body.text('push_channel')
  if (body.text('device_type') !== 'android' || !channels.includes(channel)) {
    throw new Refusal(400, '不支持的推送通道')
  }
  body.flag('secondary')
  // A new token for the same channel replaces the old one; tokens of other channels stay.
  session.pushTokens.set(channel, body.text('push_token'))
  return { channel_enabled: true }
}

function setRoute(call: SignedInCall) {
  const session = withGetui(call)
  session.isGetuiOnly = call.body.flag('direct_only')
  return { direct_only: session.isGetuiOnly }
}

function sendTest(call: SignedInCall) {
  withGetui(call)
  return { status: 'online', sent_at_ms: Date.now() }
}

/**
 * Hands the session back so that callers can check and use it in one step. Until a getui token is
 * stored, they are refused with 409.
 */
function withGetui({ session }: SignedInCall) {
  if (!session.pushTokens.has('getui')) throw new Refusal(409, '设备尚未注册')
  return session
}

function setPreview({ user, body }: SignedInCall) {
  user.showsPushPreview = body.flag('show_preview')
  return null
}
