import type { Fields } from '@/core/utils/json'
import { ApiConfig } from '@/domain/api/ApiConfig'

/** The full address of a picture that the server names in any form; absent when it names none. */
export function mediaAddress(json: Fields, key: string): string | undefined {
  return ApiConfig.getMediaUrl(json.anyText(key) ?? '') || undefined
}
