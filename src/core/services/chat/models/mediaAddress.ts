import type { Fields } from '../../../utils/json'
import { ApiConfig } from '../../api/ApiConfig'

/** The full address of a picture that the server names in any form; absent when it names none. */
export function mediaAddress(json: Fields, key: string): string | undefined {
  return ApiConfig.getMediaUrl(json.anyText(key) ?? '') || undefined
}
