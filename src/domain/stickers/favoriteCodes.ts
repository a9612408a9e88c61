const EMOJI = 'emoji:'
const CUSTOM = 'custom:'

/** A favourite is an emoji or a picture of the user's own; its code says which. */
export const favoriteCodeForEmoji = (emoji: string) => EMOJI + emoji
export const favoriteCodeForCustom = (id: string) => CUSTOM + id

export const isFavoriteCode = (code: string) => code.startsWith(EMOJI) || code.startsWith(CUSTOM)

export const emojiFromFavoriteCode = (code: string) =>
  code.startsWith(EMOJI) ? code.slice(EMOJI.length) : undefined
export const customIdFromFavoriteCode = (code: string) =>
  code.startsWith(CUSTOM) ? code.slice(CUSTOM.length) : undefined
