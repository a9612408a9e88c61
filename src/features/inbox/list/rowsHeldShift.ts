/**
 * By how many rows a list has to scroll after its order has changed, so that somebody who reads in it
 * sees as little move as possible.
 *
 * @param seen the rows on the screen, by their keys
 */
export function rowsHeldShift(
  before: readonly string[],
  after: readonly string[],
  seen: { readonly first: number; readonly last: number },
): number {
  const places = new Map(after.map((key, place) => [key, place]))
  const shifts = before.slice(seen.first, seen.last + 1).flatMap((key, index) => {
    const place = places.get(key)
    return place === undefined ? [] : place - (seen.first + index)
  })
  const least = Math.min(...shifts.map(Math.abs))
  return shifts.find((shift) => Math.abs(shift) === least) ?? 0
}
