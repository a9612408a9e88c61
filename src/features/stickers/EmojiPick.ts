/** What the user takes from the emoji panel. */
export type EmojiPick =
  { readonly kind: 'emoji'; readonly emoji: string } | PickedPicture | { readonly kind: 'delete' }

/** One of the user's own emojis. */
export interface PickedPicture {
  readonly kind: 'custom'
  /** On the server, or on this device while it has not been uploaded. */
  readonly source: string
  /** In pixels; absent while nobody has seen the picture. */
  readonly width?: number
  readonly height?: number
}
