import type { SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import type { Routes } from '../http/Router'
import { userView } from '../world/userView'
import { checkCode, phoneOf, sendCode } from './codes'
import { checkUsername, usernameProblem } from './registration'

export const accountRoutes: Routes = {
  'GET /user/me': ({ user }) => userView(user),
  'PUT /user/me': changeProfile,
  'POST /user/check-username': checkUsername,
  'POST /user/phone/send-bind-code': sendBindCode,
  'POST /user/phone/bind': bindPhone,
  'POST /user/phone/change/send-code': sendPhoneChangeCode,
  'POST /user/phone/change': changePhone,
  'POST /user/account/send-delete-code': (call) =>
    sendCode(call, 'delete-account', phoneOf(call.user)),
  'DELETE /user/account': deleteAccount,
}

const longestTexts = { nickname: 100, bio: 500 }

function changeProfile({ world, user, session, body }: SignedInCall) {
  const username = body.optionalText('username')
  const nickname = body.optionalText('nickname')
  if (nickname?.trim() === '') throw new Refusal(400, '昵称不能为空')
  for (const [field, limit] of Object.entries(longestTexts)) {
    if ([...(body.optionalText(field) ?? '')].length > limit) throw new Refusal(400, '参数错误')
  }
  if (username !== undefined && username !== user.username) {
    const problem = usernameProblem(username)
    if (problem) throw new Refusal(400, problem)
    const owner = world.users.withUsername(username)
    if (owner && owner !== user) throw new Refusal(400, '该用户名已被使用')
    world.users.rename(user, username)
  }
  user.nickname = nickname ?? user.nickname
  user.avatar = body.optionalText('avatar') ?? user.avatar
  user.bio = body.optionalText('bio') ?? user.bio
  user.nicknameColor = body.optionalText('nickname_color') ?? user.nicknameColor
  user.emojiAvatar = body.optionalText('emoji_avatar') ?? user.emojiAvatar

  const otherDevices = world.sockets
    .of(user.uuid)
    .filter((connection) => connection.deviceId !== session.device.id)
  for (const connection of otherDevices) connection.send({ type: 'profile_updated' })
  world.sockets.send(world.peopleAround(user.uuid), {
    type: 'user_profile',
    user_id: user.uuid,
    nickname: user.nickname,
    avatar: user.avatar ?? null,
    nickname_color: user.nicknameColor ?? null,
    emoji_avatar: user.emojiAvatar ?? null,
    premium_type: user.premiumType ?? null,
  })
  return userView(user)
}

function freePhone({ world, body }: SignedInCall): string {
  const phone = body.text('phone')
  if (world.users.withPhone(phone)) throw new Refusal(400, '该手机号已被使用')
  return phone
}

function sendBindCode(call: SignedInCall) {
  sendCode(call, 'bind-phone', freePhone(call))
}

function bindPhone(call: SignedInCall) {
  const phone = freePhone(call)
  checkCode(call, 'bind-phone', phone, call.body.text('code'))
  call.user.phone = phone
}

function sendPhoneChangeCode(call: SignedInCall) {
  if (call.body.text('target') === 'old') sendCode(call, 'old-phone', phoneOf(call.user))
  else sendCode(call, 'new-phone', freePhone(call))
}

function changePhone(call: SignedInCall) {
  const { user, body } = call
  const phone = freePhone(call)
  checkCode(call, 'old-phone', phoneOf(user), body.text('old_code'))
  checkCode(call, 'new-phone', phone, body.text('code'))
  user.phone = phone
}

function deleteAccount(call: SignedInCall) {
  const { world, user, query } = call
  checkCode(call, 'delete-account', phoneOf(user), query.text('code'))
  for (const chat of world.chats.ofUser(user.uuid)) world.chats.leave(chat, user.uuid)
  world.endSessions(user.uuid)
  world.users.remove(user)
}
