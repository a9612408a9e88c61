/** What a card with a QR code says, in the client and as a picture. */
export interface QrCardContent {
  /** An address of the page's own, or what stands in the place of a picture. */
  readonly picture: string | Initial
  readonly name: string
  /** By which others find the person on the card. */
  readonly id?: string | undefined
  /** Empty when there is nothing to scan. */
  readonly payload: string
  readonly hint: string
}

export interface Initial {
  readonly letter: string
  /** From the top left to the bottom right. */
  readonly colors: readonly [string, string]
}
