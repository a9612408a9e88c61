import { AppLanguage } from './AppLanguage'
import { currentLanguage } from './localized'
import { text } from './text'

/** The name of the id by which people find one another, as in "Brindo ID". */
export function publicIdLabel(): string {
  return text('public_id_label')
}

export function publicIdPending(): string {
  return text('public_id_pending', { id: publicIdLabel() })
}

export function publicIdCopied(): string {
  return text('public_id_copied', { id: publicIdLabel() })
}

export function publicIdSearchHint(): string {
  return text('public_id_search_hint', { id: publicIdLabel() })
}

export function publicIdWithValue(value: string): string {
  const colon = currentLanguage() === AppLanguage.en ? ': ' : '：'
  return publicIdLabel() + colon + value
}
