/*
 * Opens new accounts by username or by phone and signs them in at once. `register` repeats the
 * username rules that `checkUsername` offers beforehand, since a name can be taken in between. Its
 * own checks come before the account is added; then the user joins the official chats and gets a
 * session. Whether registration is open, and in which way, depends on the settings of the call.
 */
import type { Call } from '../http/Call'
import { Refusal } from '../http/Refusal'
import { open, type Routes } from '../http/Router'
import type { User } from '../world/Users'
import { checkCode, sendCode } from './codes'
import { startSession } from './session'

/** What the stand-in server takes for an invite code, besides anybody's public six-digit id. */
export const demoInviteCode = 'BRINDO'

export const registrationRoutes: Routes = {
  'POST /auth/check-username': open(checkUsername),
  'POST /auth/register/send-code': open(sendRegistrationCode),
  'POST /auth/register': open(register),
}

export function checkUsername({ world, body }: Call) {
  const username = body.text('username')
  const problem = usernameProblem(username)
  if (problem) return { available: false, message: problem }
  if (world.users.withUsername(username)) return { available: false, message: '该用户名已被使用' }
  return { available: true, message: '用户名可用' }
}

/**
 * Gives the message to show, or undefined for a usable name. Length is tested first: `ab` is too
 * short, while `a-b` is long enough and fails on the hyphen.
 */
export function usernameProblem(username: string): string | undefined {
  if (username.length < 3) return '用户名至少3位'
  if (username.length > 20) return '用户名最多20位'
  if (!/^\w+$/.test(username)) return '用户名只能包含字母、数字和下划线'
  return undefined
}

function sendRegistrationCode(call: Call) {
  const phone = call.body.text('phone')
  refuseClosedRegistration(call, 'phone')
  // A number that is in use is refused before any code is sent to it.
  if (call.world.users.withPhone(phone)) throw new Refusal(400, '该手机号已被使用')
  sendCode(call, 'register', phone)
}

function register(call: Call) {
  const { body, world } = call
  const phone = body.optionalText('phone')
  // An empty username counts as none, hence `||`. The phone 13712345678 then gives
  // `user_12345678`; without a phone the name stays empty and `usernameProblem` refuses it.
  const username = body.optionalText('username') || (phone ? `user_${phone.slice(-8)}` : '')
  const password = body.text('password')
  const nickname = body.optionalText('nickname')?.trim()

  refuseClosedRegistration(call, phone ? 'phone' : 'account')
  if (!nickname) throw new Refusal(400, '昵称不能为空')
  const problem = usernameProblem(username)
  if (problem) throw new Refusal(400, problem)
  if (password.length < 6 || password.length > 20) {
    throw new Refusal(400, '参数错误：用户名3-20位，密码6-20位')
  }
  refuseWrongInviteCode(call)
  if (world.users.withUsername(username)) throw new Refusal(400, '用户名已存在')
  if (phone && world.users.withPhone(phone)) throw new Refusal(400, '该手机号已被使用')
  // The code is checked last, so a registration that fails on its name or invite code never gets
  // as far as the code.
  if (phone) checkCode(call, 'register', phone, body.text('phone_code'))

  const user = world.users.add({ username, password, nickname, phone })
  joinOfficialChats(call, user)
  return startSession(call, user)
}

/**
 * Passes when registration is on and the mode is `both` or the way in use. With mode `phone`, a
 * registration without a phone is refused.
 */
function refuseClosedRegistration({ settings }: Call, way: 'account' | 'phone') {
  const { allow_register, registration_mode } = settings
  if (allow_register && (registration_mode === 'both' || registration_mode === way)) return
  throw new Refusal(403, '系统暂不开放注册，请联系管理员')
}

function refuseWrongInviteCode({ world, body, settings }: Call) {
  // A code of blanks counts as none. None is refused if the settings demand one, but a code that
  // is given must be known even where it is optional.
  const code = body.optionalText('invite_code')?.trim()
  if (!code && settings.require_invite_code) throw new Refusal(400, '当前注册必须填写邀请码')
  const isKnown = code === demoInviteCode || world.users.all().some((user) => user.shortId === code)
  if (code && !isKnown) throw new Refusal(400, '邀请码无效')
}

function joinOfficialChats({ world, settings }: Call, user: User) {
  const ids = [
    ...(settings.new_user_join_group ? settings.official_groups : []),
    ...(settings.new_user_join_channel ? settings.official_channels : []),
  ]
  for (const id of ids) {
    const chat = world.chats.get(id)
    // An official id without a chat is skipped and does not stop the registration.
    if (chat) world.chats.join(chat, user.uuid)
  }
}
