/** How many colours the theme has for names. */
const COLORS = 6

/** The same person always gets the same colour of the theme. */
export function senderColor(senderId: string): string {
  let hash = 0
  for (let index = 0; index < senderId.length; index++) {
    hash = (Math.imul(hash, 31) + senderId.charCodeAt(index)) | 0
  }
  return `var(--sender-${(Math.abs(hash) % COLORS) + 1})`
}
