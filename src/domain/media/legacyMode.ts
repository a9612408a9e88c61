import { apiBase } from '@/core/constants/hosts'
import { isObject, parseJson } from '@/core/utils/json'
import { MediaSession } from '@/domain/api/MediaSession'
import { openMedia } from './mediaTransport'

const KNOWN_FOR_MS = 300_000
const TIMEOUT_MS = 3_000

let known: { isLegacy: boolean; at: number } | undefined
let probe: Promise<boolean> | undefined

/** Whether the server hands out private videos without asking who wants them. */
export function legacyMode(session: MediaSession): Promise<boolean> {
  if (MediaSession.recentlyConfirmedPrivate) return Promise.resolve(false)
  if (known && performance.now() - known.at < KNOWN_FOR_MS) return Promise.resolve(known.isLegacy)
  probe ??= ask(session).finally(() => {
    probe = undefined
  })
  return probe
}

async function ask(session: MediaSession): Promise<boolean> {
  try {
    known = { isLegacy: await readMode(session), at: performance.now() }
  } catch (error) {
    console.debug('[Media] Access mode unknown:', error)
  }
  return known?.isLegacy ?? false
}

async function readMode({ http }: MediaSession): Promise<boolean> {
  const options = {
    headers: { 'Cache-Control': 'no-cache' },
    signal: AbortSignal.timeout(TIMEOUT_MS),
  }
  const reply = await openMedia(http, `${apiBase}/app/settings`, options)
  const body = parseJson(await reply.text())
  if (!isObject(body) || body.code !== 0 || !isObject(body.data)) return false
  MediaSession.configureDelivery(body.data)
  return body.data.media_access_mode === 'legacy_public'
}
