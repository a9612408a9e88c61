import type { Fields } from '@/core/utils/json'
import { ApiConfig } from '@/domain/api/ApiConfig'

export function avatarFrom(json: Fields, key: string): string | undefined {
  return ApiConfig.getMediaUrl(json.anyText(key, '')) || undefined
}
