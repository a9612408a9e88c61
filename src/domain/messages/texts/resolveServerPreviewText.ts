import { resolveSystemMessageText } from './resolveSystemMessageText'
import { systemSentence } from './systemSentence'

const isObjectText = (text: string) => text.startsWith('{') && text.endsWith('}')

/** Whether the preview of a conversation is a notice of the server, whatever kind it claims to be. */
export function looksLikeServerSystemPreviewText(preview: string): boolean {
  const text = preview.trim()
  return isObjectText(text) || systemSentence(text) !== undefined
}

/** Such a notice in the user's language. */
export function resolveServerPreviewText(preview: string, currentUserId?: string): string {
  const text = preview.trim()
  if (isObjectText(text)) return resolveSystemMessageText(text, { currentUserId })
  return systemSentence(text) ?? text
}
