/** What the user takes from the emoji panel. */
export type EmojiPick =
  { readonly kind: 'emoji'; readonly emoji: string } | { readonly kind: 'delete' }
