import type { GifFrame } from './readGif'

/** No code is longer. */
const MAX_BITS = 12

/**
 * The colour numbers of a frame, row after row as they are stored. Damaged frames have fewer.
 *
 * Each code stands for pixels that have been written before: those of the last code and one more.
 */
export function unpackPixels({ width, height, codeSize, blocks }: GifFrame): Uint8Array {
  const pixels = new Uint8Array(width * height)
  if (codeSize < 1 || codeSize >= MAX_BITS) return pixels.subarray(0, 0)
  const data = join(blocks)
  const starts = new Int32Array(2 ** MAX_BITS)
  const lengths = new Int32Array(2 ** MAX_BITS)
  const clear = 2 ** codeSize
  const end = clear + 1
  let next = end + 1
  let bits = codeSize + 1
  /** Of the last code. */
  let length = 0
  let written = 0
  let buffer = 0
  let buffered = 0

  for (const byte of data) {
    buffer |= byte << buffered
    buffered += 8
    while (buffered >= bits) {
      const code = buffer & ((1 << bits) - 1)
      buffer >>>= bits
      buffered -= bits
      if (code === clear) {
        next = end + 1
        bits = codeSize + 1
        length = 0
        continue
      }
      if (length > 0 && next < starts.length) {
        starts[next] = written - length
        lengths[next] = length + 1
        next++
        if (next === 1 << bits && bits < MAX_BITS) bits++
      }
      if (code === end || code >= next || written === pixels.length) {
        return pixels.subarray(0, written)
      }
      if (code < clear) {
        pixels[written++] = code
        length = 1
        continue
      }
      length = Math.min(lengths[code]!, pixels.length - written)
      const start = starts[code]!
      // One by one: the last pixel may be the first that is written here.
      for (let at = start; at < start + length; at++) pixels[written++] = pixels[at]!
    }
  }
  return pixels.subarray(0, written)
}

/** The content of the blocks, without their lengths. */
function join(blocks: Uint8Array): Uint8Array {
  const data = new Uint8Array(blocks.length)
  let size = 0
  for (let at = 0; blocks[at]; at += blocks[at]! + 1) {
    const block = blocks.subarray(at + 1, at + 1 + blocks[at]!)
    data.set(block, size)
    size += block.length
  }
  return data.subarray(0, size)
}
