import { isObject } from '@/core/utils/json'
import type { ApiCall } from './ApiCall'
import type { ApiFailure } from './apiOutcome'

export const MAX_REPEATS = 3

/** Milliseconds before the first, second and third repeat. */
export const repeatPause = (repeat: number): number => repeat * 500

const videoUploads = ['/upload/video', '/upload/video-chunk']
const transientFailures: readonly string[] = [
  'connectionTimeout',
  'sendTimeout',
  'receiveTimeout',
  'connectionError',
  'unknown',
]

type Rule = readonly [applies: (call: ApiCall, failure: ApiFailure) => boolean, repeats: boolean]

/** The first rule that applies decides. */
const rules: readonly Rule[] = [
  [({ path }) => path === '/auth/register/send-code', false],
  [({ path }) => path.startsWith('/user/phone/'), false],
  [({ path }) => path === '/user/account', false],
  [({ path, body }) => path === '/auth/register' && hasField(body, 'phone_code'), false],
  [({ path }) => path === '/upload/desktop-chunk', false],
  [({ path }) => path.startsWith('/message/voice/transcribe'), false],
  [(_, { kind }) => kind === 'cancel', false],
  [({ path }, { status }) => videoUploads.includes(path) && isOneOf(status, 408, 499), true],
  [
    ({ path }, { status }) => path === '/upload/video-chunk' && isOneOf(status, 502, 503, 504),
    true,
  ],
  [(_, { kind }) => !transientFailures.includes(kind), false],
  // The server may have done the work: only what it can recognise goes out a second time.
  [(call, failure) => !wasNotSent(failure) && !isSafeTwice(call), false],
  [({ path, body }) => body instanceof FormData && !videoUploads.includes(path), false],
  [() => true, true],
]

export function mayRepeat(call: ApiCall, failure: ApiFailure): boolean {
  return rules.find(([applies]) => applies(call, failure))?.[1] ?? false
}

const wasNotSent = ({ kind, details }: ApiFailure) =>
  details.notSent || kind === 'connectionTimeout'

function isSafeTwice({ method, path, body }: ApiCall): boolean {
  if (hasField(body, 'request_id')) return false
  return method !== 'POST' || videoUploads.includes(path) || hasField(body, 'msg_id')
}

function hasField(body: unknown, name: string): boolean {
  return isObject(body) && body[name] !== undefined && body[name] !== null
}

function isOneOf(status: number | undefined, ...wanted: number[]): boolean {
  return status !== undefined && wanted.includes(status)
}
