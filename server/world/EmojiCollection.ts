/** What a user has gathered for the emoji panel, as clients send and get it. */
export interface EmojiCollection {
  installed_pack_ids: string[]
  favorite_codes: string[]
  custom_emojis: CustomEmoji[]
  updated_at: string
}

export interface CustomEmoji {
  id: string
  path: string
  remote_url?: string
  created_at: string
}
