/*
 * Encodes an animation as a GIF in memory, from a function that gives a palette index for each
 * pixel and moment. Each frame's pixels become LZW codes, which are cut into length-prefixed
 * blocks. The codes are pixel values as they stand, with regular clears instead of compression.
 */
import type { PictureSize } from './drawLandscape'

interface Motion {
  frames: number
  delayMs: number
}

/** Greens and blues from dark to light. */
const COLOURS = 128
const CLEAR = COLOURS
const END = COLOURS + 1
/** With so few codes between two clears, every code is one byte. */
const CODES_PER_CLEAR = 124

/** A GIF that goes on for ever. All values run from 0 to 1, colours from 0 to 127. */
export function encodeGif(
  { width, height }: PictureSize,
  { frames, delayMs }: Motion,
  colourAt: (x: number, y: number, moment: number) => number,
): Buffer {
  // The low three bits of 0xf6 are 6, which announces 2 ** 7 = 128 palette entries, so it must
  // change along with `COLOURS`.
  const screen = Buffer.from([...short(width), ...short(height), 0xf6, 0, 0])
  const palette = Buffer.from(
    Array.from({ length: COLOURS }, (_, at) => [at * 1.6, 60 + at * 1.5, 70 + at]).flat(),
  )
  const loop = Buffer.from('\x21\xff\x0bNETSCAPE2.0\x03\x01\x00\x00\x00', 'latin1')
  const pictures = Array.from({ length: frames }, (_, frame) => {
    const pixels = Array.from({ length: width * height }, (_, at) =>
      colourAt((at % width) / width, Math.floor(at / width) / height, frame / frames),
    )
    // GIF counts delays in hundredths of a second: 80 ms becomes 8.
    const head = [0x21, 0xf9, 4, 0, ...short(delayMs / 10), 0, 0]
    const place = [0x2c, 0, 0, 0, 0, ...short(width), ...short(height), 0, 7]
    return Buffer.concat([Buffer.from([...head, ...place]), inBlocks(codesOf(pixels))])
  })
  return Buffer.concat([
    Buffer.from('GIF89a'),
    screen,
    palette,
    loop,
    ...pictures,
    Buffer.from(';'),
  ])
}

const short = (value: number) => [value & 0xff, value >> 8]

function codesOf(pixels: readonly number[]): Buffer {
  const codes: number[] = []
  // A decoder adds a table entry for each code after the first, so 124 codes fill entries 130 to
  // 252. Reaching 256 would widen the codes to nine bits.
  for (let at = 0; at < pixels.length; at += CODES_PER_CLEAR) {
    codes.push(CLEAR, ...pixels.slice(at, at + CODES_PER_CLEAR))
  }
  return Buffer.from([...codes, END])
}

function inBlocks(data: Buffer): Buffer {
  const blocks: Buffer[] = []
  // A block's length has to fit in one byte, hence 255; the zero byte at the end closes the list.
  for (let at = 0; at < data.length; at += 255) {
    const block = data.subarray(at, at + 255)
    blocks.push(Buffer.from([block.length]), block)
  }
  return Buffer.concat([...blocks, Buffer.alloc(1)])
}
