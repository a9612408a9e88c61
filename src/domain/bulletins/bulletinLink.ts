import { LinkUtils } from '@/core/utils/LinkUtils'

/** A link as a bulletin gives it: a whole web address, or nothing. */
export function bulletinLink(value: unknown): URL | undefined {
  if (typeof value !== 'string' || !/^\s*https?:\/\//i.test(value)) return undefined
  return LinkUtils.webUri(value)
}
