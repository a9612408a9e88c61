export interface UserPresence {
  readonly isOnline: boolean
  /** Never set while online. */
  readonly lastSeen?: Date | undefined
}
