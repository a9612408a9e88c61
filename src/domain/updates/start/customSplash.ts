import { ApiConfig } from '@/domain/api/ApiConfig'
import type { SystemSettings } from '@/domain/serverSettings/SystemSettings'

const SHORTEST_MS = 800
const LONGEST_MS = 8_000

/** A picture of the service's own, shown at each start. */
export interface CustomSplash {
  readonly picture: string
  /** How long people see it, in milliseconds. */
  readonly duration: number
}

export function customSplash(settings: SystemSettings | undefined): CustomSplash | undefined {
  if (!settings?.splashEnabled) return undefined
  const picture = ApiConfig.getMediaUrl(settings.splashImageUrl)
  const duration = Math.min(LONGEST_MS, Math.max(SHORTEST_MS, settings.splashDurationMs))
  return picture ? { picture, duration } : undefined
}
