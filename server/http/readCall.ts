/*
 * Turns a raw request into a `Call`. The body is read first, then the token leads to a session and
 * the session to a user; both stay undefined when no session matches. The user and the browser's
 * cookie together decide the settings.
 */
import type { IncomingMessage } from 'node:http'
import type { World } from '../world/World'
import type { Call } from './Call'
import { Fields } from './Fields'
import { readBody } from './readBody'

/** Name of the cookie that marks a browser with settings or faults of its own. */
export const browserCookie = 'standin-browser'

export async function readCall(world: World, request: IncomingMessage, url: URL): Promise<Call> {
  const { fields, file } = await readBody(request)
  const token = bearer(request.headers.authorization)
  const session = world.sessions.withToken(token)
  const user = session && world.users.get(session.userId)
  const browser = cookie(request.headers.cookie, browserCookie)
  // Changes the world's own session, so each request with a valid token counts as activity.
  if (session) session.lastActive = new Date()
  return {
    world,
    method: request.method ?? 'GET',
    path: url.pathname,
    params: {},
    query: new Fields(Object.fromEntries(url.searchParams)),
    body: new Fields(fields),
    file,
    headers: request.headers,
    token,
    session,
    user,
    browser,
    settings: world.settingsFor(user, browser),
  }
}

const bearer = (header = '') => (header.startsWith('Bearer ') ? header.slice(7).trim() : '')

function cookie(header = '', name: string): string | undefined {
  // The `=` in the test keeps a cookie with a longer name from matching.
  const found = header.split('; ').find((pair) => pair.startsWith(`${name}=`))
  return found?.slice(name.length + 1)
}
