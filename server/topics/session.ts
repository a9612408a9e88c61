import type { Call } from '../http/Call'
import { Refusal } from '../http/Refusal'
import { open, type Routes } from '../http/Router'
import type { User } from '../world/Users'
import { userView } from '../world/userView'

export const sessionRoutes: Routes = {
  'POST /auth/login': open(login),
  'POST /auth/refresh': open(refresh),
  'GET /user/me': ({ user }) => userView(user),
}

function login(call: Call) {
  const { world, body } = call
  const name = body.text('username')
  const password = body.text('password')
  const user = body.optionalFlag('by_phone')
    ? world.users.withPhone(name)
    : (world.users.withUsername(name) ?? world.users.withPhone(name))
  if (!user || user.password !== password) throw new Refusal(401, '用户名或密码错误')
  if (user.isFrozen) throw new Refusal(403, '账号已被冻结')
  return startSession(call, user)
}

export function startSession({ world, body }: Call, user: User) {
  const token = world.sessions.start(user, {
    id: body.text('device_id'),
    type: body.text('device_type'),
    name: body.optionalText('device_name') ?? '',
  })
  return { token, user: userView(user) }
}

function refresh({ world, token }: Call) {
  const fresh = world.sessions.refresh(token)
  if (!fresh) throw new Refusal(401, 'Token无效或已过期')
  return { token: fresh }
}
