/** Browsers let a page sound once somebody has touched it. */
export const mayPlaySounds = (): boolean =>
  globalThis.navigator?.userActivation?.hasBeenActive ?? false
