/*
 * Encodes a picture as an 8-bit RGB PNG: it asks for the colour of each pixel, compresses the rows
 * and wraps the result in chunks. `mix` blends two colours for the functions that draw.
 */
import { crc32, deflateSync } from 'node:zlib'

export type Colour = readonly [red: number, green: number, blue: number]

/** A picture whose colours are worked out pixel by pixel; `x` and `y` run from 0 to 1. */
export function encodePng(
  width: number,
  height: number,
  colourAt: (x: number, y: number) => Colour,
): Buffer {
  // Each row starts with a filter byte, which stays 0 for no filter: 640 pixels take 1921 bytes.
  const rowLength = width * 3 + 1
  const pixels = Buffer.alloc(rowLength * height)
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      const colour = colourAt(column / width, row / height)
      pixels.set(colour, row * rowLength + 1 + column * 3)
    }
  }
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  // Eight bits per channel and colour type 2, plain RGB; the last three bytes stay 0.
  header.set([8, 2], 8)
  const signature = Buffer.from('\x89PNG\r\n\x1a\n', 'latin1')
  return Buffer.concat([
    signature,
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(pixels, { level: 3 })),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

function chunk(name: string, data: Buffer): Buffer {
  // The checksum covers the name and the data, while the length counts the data alone.
  const body = Buffer.concat([Buffer.from(name), data])
  const length = Buffer.alloc(4)
  const checksum = Buffer.alloc(4)
  length.writeUInt32BE(data.length)
  checksum.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, checksum])
}

export function mix(from: Colour, to: Colour, share: number): Colour {
  const blend = (index: 0 | 1 | 2) => Math.round(from[index] + (to[index] - from[index]) * share)
  return [blend(0), blend(1), blend(2)]
}
