import { localized } from '@/core/i18n/localized'
import { anyText, isObject, looseInteger } from '@/core/utils/json'
import type { HttpFailureKind } from '@/platform/http'
import type { ApiResponse } from './ApiResponse'
import { apiTexts, failureTexts, statusTexts } from './apiTexts'

/** A reply with its body decoded; `body` is absent when it was no JSON. */
export interface DecodedReply {
  readonly status: number
  readonly body: unknown
}

/** The request failed, or was answered with an error status (`badResponse`, with its reply). */
export class ApiFailure extends Error {
  override readonly name = 'ApiFailure'

  constructor(
    readonly kind: HttpFailureKind,
    readonly details: { reply?: DecodedReply; notSent?: boolean; cause?: unknown } = {},
  ) {
    super(details.reply ? `${kind} ${details.reply.status}` : kind, { cause: details.cause })
  }

  get status(): number | undefined {
    return this.details.reply?.status
  }
}

/** Converts the payload; it may throw when the payload has another shape. */
export type Reader<T> = (data: unknown) => T

export function successResponse<T>(reply: DecodedReply, read?: Reader<T>): ApiResponse<T> {
  const { body } = reply
  if (!isObject(body)) return deviceFailure('invalidFormat')
  const code = looseInteger(body.code) ?? 0
  const message = withoutServerInternals(anyText(body.message) ?? '')
  const data = body.data ?? undefined
  if (!read) return { code, message, data: data as T | undefined }
  // What comes with a refusal has a shape of its own.
  const isReadable = code === 0 && data !== undefined
  return { code, message, data: isReadable ? read(data) : undefined }
}

export function failureResponse<T>(failure: ApiFailure): ApiResponse<T> {
  const { reply, notSent } = failure.details
  if (reply) return refusal(reply)
  const kind = failure.kind === 'badResponse' ? 'unknown' : failure.kind
  const response = { code: -1, message: localized(failureTexts[kind]) }
  return notSent ? { ...response, notSent } : response
}

export function deviceFailure<T>(reason: keyof typeof apiTexts): ApiResponse<T> {
  return { code: -1, message: localized(apiTexts[reason]) }
}

function refusal<T>({ status, body }: DecodedReply): ApiResponse<T> {
  if (isObject(body)) {
    const message = anyText(body.message) ?? localized(apiTexts.serverError)
    // An error status is no success, whatever the body says.
    const code = looseInteger(body.code) || status
    const response = { code, message: withoutServerInternals(message) }
    return code < 600 ? response : { ...response, status }
  }
  const text = statusTexts[status] ?? (status < 500 ? apiTexts.requestFailed : apiTexts.serverBusy)
  return { code: status, message: localized(text), isForeign: true }
}

/** Words that only the server's database writes. */
const internals = [
  'not authorized on',
  'command {',
  '$db:',
  'messages_',
  'server selection timeout',
  'connection refused',
  'topology',
  'mongo',
]

function withoutServerInternals(message: string): string {
  const lower = message.toLowerCase()
  const leaked = internals.some((word) => lower.includes(word))
  return leaked ? localized(apiTexts.messageService) : message.trim()
}
