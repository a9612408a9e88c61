import type { IncomingHttpHeaders } from 'node:http'
import type { AppSettings } from '../world/AppSettings'
import type { Session } from '../world/Sessions'
import type { User } from '../world/Users'
import type { World } from '../world/World'
import type { Fields } from './Fields'

export interface ReceivedFile {
  name: string
  type: string
  bytes: Buffer
}

/** One request, as the endpoints see it. */
export interface Call {
  world: World
  method: string
  /** Path below the API's root, without the query. */
  path: string
  params: Record<string, string>
  query: Fields
  body: Fields
  file: ReceivedFile | undefined
  headers: IncomingHttpHeaders
  /** The bearer token, whatever it is worth. */
  token: string
  session: Session | undefined
  user: User | undefined
  /** Set in browsers that a test gave settings or faults of their own. */
  browser: string | undefined
  /** The settings that hold for this user and this browser. */
  settings: AppSettings
}

export interface SignedInCall extends Call {
  session: Session
  user: User
}
