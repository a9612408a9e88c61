/** What a session needs of the services that keep something for the signed-in account. */
export interface SessionNeighbours {
  /**
   * Called before the first screen of an account. What the device holds of another account is out of
   * reach when it ends; it fails when that cannot be had, and then nobody is signed in.
   */
  claimLocalData(uuid: string): Promise<void>
  clearLocalData(): Promise<void>
  /** What this account has written and the server does not have yet. */
  forgetUnsent(uuid: string): Promise<void>
  /** What was chosen on this device: by this account, and by nobody in particular. */
  forgetPreferences(uuid: string): Promise<void>
  clearMediaCache(): Promise<void>
  /** Tells the server, too, as long as the client holds the session's token. */
  clearPushToken(): Promise<void>
  prefetchAvatar(url: string): Promise<void>
  forgetAvatar(url: string): Promise<void>
  clearAvatars(): Promise<void>
}
