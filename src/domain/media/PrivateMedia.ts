import { apiOrigin } from '@/core/constants/hosts'
import { isObject, type JsonObject } from '@/core/utils/json'

const uploadPath = /^\/uploads\/(?:self\/)?(?:images|videos|voices|files)\/[^/]/
/** A server may read these as the slashes that were looked for in vain before. */
const hiddenSlash = /%2f|%5c/i

/** Uploads that only signed-in people may fetch. */
export const PrivateMedia = {
  /** Whether a path or an address names a private upload of this service. */
  protected: (source: string): boolean => resolve(source) !== undefined,

  /** Whether it lies among what a person keeps for himself. */
  selfProtected: (source: string): boolean =>
    URL.canParse(source, apiOrigin) &&
    new URL(source, apiOrigin).pathname.startsWith('/uploads/self/'),

  /** The full address; throws for anything that is no private upload. */
  uri(source: string): URL {
    const url = resolve(source)
    if (!url) throw new Error('Expected private upload')
    return url
  },

  /** The paths of all private uploads in a message's content, each once. */
  references(content: JsonObject): string[] {
    const holders = [content, content.media, content.voice, content.file].filter(isObject)
    const sources = holders.flatMap(({ url, thumbnail }) => [url, thumbnail])
    const paths = sources.flatMap((source) =>
      typeof source === 'string' ? (resolve(source)?.pathname ?? []) : [],
    )
    return [...new Set(paths)]
  },
}

/** Dots and backslashes are resolved first: addresses come from other people's messages. */
function resolve(source: string): URL | undefined {
  const isAddress = source.startsWith('/') || /^https?:\/\//i.test(source)
  if (!isAddress || !URL.canParse(source, apiOrigin)) return undefined
  const url = new URL(source, apiOrigin)
  if (url.origin !== apiOrigin || url.username || url.password) return undefined
  return uploadPath.test(url.pathname) && !hiddenSlash.test(url.pathname) ? url : undefined
}
