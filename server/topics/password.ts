/*
 * Sets a new password against a code sent by phone, either signed out with a phone number given or
 * signed in with the account's own. A code is sent and checked under the same purpose and phone,
 * so the purpose strings must match in both places. Both ways test the new password first, then
 * the code, and after that store the password and end sessions.
 */
import type { Call, SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import { open, type Routes } from '../http/Router'
import { checkCode, phoneOf, sendCode } from './codes'

export const passwordRoutes: Routes = {
  'POST /auth/password/send-reset-code': open(sendResetCode),
  'POST /auth/password/reset-by-code': open(resetPassword),
  'POST /user/password/send-change-code': (call) =>
    sendCode(call, 'change-password', phoneOf(call.user)),
  'POST /user/password/change-by-code': changePassword,
}

function sendResetCode(call: Call) {
  const phone = call.body.text('phone')
  if (!call.world.users.withPhone(phone)) throw new Refusal(404, '用户不存在')
  sendCode(call, 'reset-password', phone)
}

function resetPassword(call: Call) {
  const { world, body } = call
  const phone = body.text('phone')
  const password = newPassword(call)
  const user = world.users.withPhone(phone)
  if (!user) throw new Refusal(404, '用户不存在')
  // Its result is not used, so a wrong code has to throw to stop the lines below.
  checkCode(call, 'reset-password', phone, body.text('code'))
  user.password = password
  world.endSessions(user.uuid)
  return { username: user.username }
}

function changePassword(call: SignedInCall) {
  const { world, user, session, body } = call
  const password = newPassword(call)
  checkCode(call, 'change-password', phoneOf(user), body.text('code'))
  user.password = password
  // The test holds for each device but the one making this call, whereas a reset passes no test at
  // all.
  world.endSessions(user.uuid, (device) => device.id !== session.device.id)
}

function newPassword({ body }: Call): string {
  const password = body.text('new_password')
  if (password.length >= 6 && password.length <= 20) return password
  throw new Refusal(400, '参数错误：用户名3-20位，密码6-20位')
}
