/*
 * Finds the endpoint for a method and path. The constructor turns the tables into one sorted list
 * of routes, split into segments; `find` walks it and returns the first match with the parameters
 * taken from the path, or undefined.
 */
import type { Call, SignedInCall } from './Call'

type Answer<C> = (call: C) => unknown

interface OpenEndpoint {
  open: Answer<Call>
}

export type Endpoint = Answer<SignedInCall> | OpenEndpoint

/** Endpoints by method and path, such as `GET /chat/:chat/members`; a last `*` takes any rest. */
export type Routes = Record<string, Endpoint>

/** Marks an endpoint that answers without a signed-in user. */
export const open = (answer: Answer<Call>): OpenEndpoint => ({ open: answer })

interface Route {
  method: string
  segments: string[]
  endpoint: Endpoint
}

export class Router {
  private readonly routes: Route[]

  constructor(...tables: Routes[]) {
    // Routes with fewer parameters come first, so `/chat/new` is tried before `/chat/:chat`. The
    // sort is stable: among equals, the earlier table wins. A `*` counts as no parameter.
    this.routes = tables
      .flatMap((table) => Object.entries(table))
      .map(([signature, endpoint]) => toRoute(signature, endpoint))
      .sort((a, b) => parameterCount(a) - parameterCount(b))
  }

  find(method: string, path: string) {
    const given = path.split('/')
    for (const { endpoint, ...route } of this.routes) {
      if (route.method !== method) continue
      const params = matchSegments(route.segments, given)
      // An empty object is truthy, so a match without parameters counts too.
      if (params) return { endpoint, params }
    }
    return undefined
  }
}

function toRoute(signature: string, endpoint: Endpoint): Route {
  const [method = '', path = ''] = signature.split(' ')
  return { method, segments: path.split('/'), endpoint }
}

const isParameter = (segment: string) => segment.startsWith(':')
const parameterCount = (route: Route) => route.segments.filter(isParameter).length

function matchSegments(wanted: string[], given: string[]) {
  if (wanted.at(-1) === '*') return startsWith(given, wanted.slice(0, -1)) ? {} : undefined
  if (wanted.length !== given.length) return undefined
  const params: Record<string, string> = {}
  for (const [index, segment] of wanted.entries()) {
    const value = given[index]!
    if (isParameter(segment)) {
      // `/chat/` splits into a last segment that is empty, which is no value for `:chat`.
      if (value === '') return undefined
      // Decoded only after the split, so an encoded slash stays inside its value.
      params[segment.slice(1)] = decode(value)
    } else if (segment !== value) return undefined
  }
  return params
}

const startsWith = (given: string[], start: string[]) =>
  start.every((segment, index) => given[index] === segment)

function decode(segment: string): string {
  try {
    // Throws on a broken escape such as `%zz`; the segment is then used as it came.
    return decodeURIComponent(segment)
  } catch {
    return segment
  }
}
