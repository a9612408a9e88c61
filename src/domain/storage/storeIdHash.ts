const PRIME_LOW = 0x1b3

/**
 * The key of a row: a 64-bit hash of its id, as signed decimal text.
 *
 * Computed in two halves of 32 bits, since a `bigint` for each letter would cost more than the
 * writing of the row.
 */
export function storeIdHash(id: string): string {
  let high = 0
  let low = 0x811c9dc5
  const mix = (byte: number) => {
    low = (low ^ byte) >>> 0
    // Times 2 ** 40 + PRIME_LOW, modulo 2 ** 64.
    const product = low * PRIME_LOW
    high = (high * PRIME_LOW + Math.floor(product / 2 ** 32) + (low << 8)) >>> 0
    low = product >>> 0
  }
  for (let index = 0; index < id.length; index++) {
    const unit = id.charCodeAt(index)
    mix(unit >> 8)
    mix(unit & 0xff)
  }
  return BigInt.asIntN(64, (BigInt(high) << 32n) | BigInt(low)).toString()
}
