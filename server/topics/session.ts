/*
 * Signs users in and out and renews their tokens. `login` starts a session at once, unless the
 * account has a device lock and the device is new; then it ends in a refusal carrying a ticket,
 * and `openDeviceLock` finishes the sign-in. When a session starts through `startSession` or ends
 * by logout, the user's sockets are told that the device list changed.
 */
import { randomUUID } from 'node:crypto'
import type { Call, SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import { open, type Routes } from '../http/Router'
import type { User } from '../world/Users'
import { userView } from '../world/userView'
import { checkCode } from './codes'

export const sessionRoutes: Routes = {
  'POST /auth/login': open(login),
  'POST /auth/device-lock/verify': open(openDeviceLock),
  'POST /auth/refresh': open(refresh),
  'POST /auth/logout': logout,
}

function login(call: Call) {
  const { world, body } = call
  const name = body.text('username')
  const password = body.text('password')
  // With `by_phone` the name is tried as a phone number alone; otherwise a username wins over a
  // phone number.
  const user = body.optionalFlag('by_phone')
    ? world.users.withPhone(name)
    : (world.users.withUsername(name) ?? world.users.withPhone(name))
  // An unknown name and a wrong password get the same answer, so it does not tell which names
  // exist.
  if (!user || user.password !== password) throw new Refusal(401, '用户名或密码错误')
  if (user.isFrozen) throw new Refusal(403, '账号已被冻结')

  const device = deviceIn(call)
  // `askForCode` always throws, so the line below is not reached for a new device.
  if (user.hasDeviceLock && !user.knownDevices.has(device.id)) askForCode(call, user)
  return startSession(call, user)
}

/** The sign-in goes on with the ticket and the code from the text message. */
function askForCode(call: Call, user: User): never {
  if (!user.phone) throw new Refusal(403, '已开启设备锁，请先绑定手机号')
  const ticket = randomUUID()
  // The device is kept with the ticket because the second request brings just the ticket and the
  // code.
  call.world.deviceLockTickets.set(ticket, { userId: user.uuid, device: deviceIn(call) })
  call.world.codes.send('sign-in', user.phone)
  throw new Refusal(1001, '新设备登录需要短信验证', { data: { verify_ticket: ticket } })
}

function openDeviceLock(call: Call) {
  const { world, body } = call
  const ticket = body.text('ticket')
  const waiting = world.deviceLockTickets.get(ticket)
  const user = world.users.get(waiting?.userId ?? '')
  if (!waiting || !user) throw new Refusal(400, '验证已过期，请重新登录')
  checkCode(call, 'sign-in', user.phone ?? '', body.text('code'))
  // Deleted after the code has passed, so a mistyped code can be tried again, while a used ticket
  // is gone.
  world.deviceLockTickets.delete(ticket)
  return { token: world.sessions.start(user, waiting.device), user: userView(user) }
}

/**
 * Registration uses this too, so its body must also describe the device.
 */
export function startSession(call: Call, user: User) {
  const token = call.world.sessions.start(user, deviceIn(call))
  call.world.sockets.send([user.uuid], { type: 'device_sessions_changed' })
  return { token, user: userView(user) }
}

const deviceIn = ({ body }: Call) => ({
  id: body.text('device_id'),
  type: body.text('device_type'),
  name: body.optionalText('device_name') ?? '',
})

function refresh({ world, token }: Call) {
  const fresh = world.sessions.refresh(token)
  if (!fresh) throw new Refusal(401, 'Token无效或已过期')
  return { token: fresh }
}

function logout({ world, user, session }: SignedInCall) {
  // Compares by identity, which ends this one session and leaves the user's others alone.
  world.sessions.end((other) => other === session)
  for (const connection of world.sockets.of(user.uuid)) {
    if (connection.deviceId === session.device.id) connection.close()
  }
  // Sent after this device's sockets are closed, as it is meant for the remaining ones.
  world.sockets.send([user.uuid], { type: 'device_sessions_changed' })
}
