import { randomUUID } from 'node:crypto'
import type { Call, SignedInCall } from '../http/Call'
import { Refusal } from '../http/Refusal'
import { open, type Routes } from '../http/Router'
import type { DesktopLogin } from '../world/DesktopLogin'

/** A desktop shows a ticket as a QR code; the phone looks at it and lets the desktop in. */
export const desktopLoginRoutes: Routes = {
  'POST /auth/qr-login/create': open(createTicket),
  'GET /auth/qr-login/status/:ticket': open(showTicket),
  'POST /auth/qr-login/confirm/:ticket': confirmTicket,
}

const lifetimeMs = 5 * 60_000

function createTicket({ world, body }: Call) {
  const ticket = randomUUID()
  const device = {
    id: body.optionalText('device_id') ?? randomUUID(),
    type: body.optionalText('device_type') ?? 'windows',
    name: body.optionalText('device_name') ?? 'Desktop',
  }
  const secret = randomUUID()
  world.desktopLogins.set(ticket, { secret, device, createdAt: Date.now() })
  return { ticket, secret }
}

/** Only the desktop, which knows the secret, is given the token. */
function showTicket({ world, params, headers }: Call) {
  const login = world.desktopLogins.get(params.ticket!)
  if (!login || isOver(login)) return { status: 'expired' }
  const { device, token, secret } = login
  return {
    status: token ? 'confirmed' : 'pending',
    device_name: device.name,
    device_type: device.type,
    device_ip: '127.0.0.1',
    ...(token && headers['x-qr-secret'] === secret && { token }),
  }
}

function confirmTicket({ world, user, params }: SignedInCall) {
  const login = world.desktopLogins.get(params.ticket!)
  if (!login || login.token || isOver(login)) throw new Refusal(400, '二维码已过期')
  login.token = world.sessions.start(user, login.device)
  world.sockets.send([user.uuid], { type: 'device_sessions_changed' })
}

const isOver = (login: DesktopLogin) => Date.now() - login.createdAt > lifetimeMs
