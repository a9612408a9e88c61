/** The server knows the authors of moments by number alone. */
export function isNumericId(id: string): boolean {
  return /^[1-9]\d*$/.test(id)
}
