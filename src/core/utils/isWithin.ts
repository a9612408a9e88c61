/**
 * Whether less than this time has passed since then. It goes by the clock on the wall, which also
 * counts the time in which the device slept; when somebody set it back, the time counts as over.
 */
export function isWithin(window: number, since: number | undefined): boolean {
  if (since === undefined) return false
  const age = Date.now() - since
  return age >= 0 && age < window
}
