/** A count in little room: 1500 is 1.5k, 12345 is 1.2w; nothing for none. */
export function countText(count: number): string {
  if (count <= 0) return ''
  if (count > 9999) return `${(count / 10_000).toFixed(1)}w`
  return count < 1000 ? String(count) : `${(count / 1000).toFixed(1)}k`
}
