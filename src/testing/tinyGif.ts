export interface TinyFrame {
  /** A letter for each pixel: red, green, blue, or a dot where what is below is seen. */
  readonly rows: readonly string[]
  /** Hundredths of a second. */
  readonly delay?: number
  readonly x?: number
  readonly y?: number
  /** What becomes of it before the next frame: 1 it stays, 2 it is cleared, 3 it is taken back. */
  readonly disposal?: number
}

const letters = '.rgb'
const colors = [0, 0, 0, 255, 0, 0, 0, 255, 0, 0, 0, 255]
const CLEAR = 128
const END = 129

const short = (value: number) => [value & 255, value >> 8]

/** A GIF of a few pixels; it is as large as its first frame. */
export function tinyGif(...frames: readonly TinyFrame[]): Uint8Array<ArrayBuffer> {
  const first = frames[0]!.rows
  return Uint8Array.from([
    ...[...'GIF89a'].map((letter) => letter.charCodeAt(0)),
    ...short(first[0]!.length),
    ...short(first.length),
    ...[0x81, 0, 0, ...colors],
    ...frames.flatMap(frameBytes),
    0x3b,
  ])
}

function frameBytes({ rows, delay = 0, x = 0, y = 0, disposal = 0 }: TinyFrame): number[] {
  const pixels = [...rows.join('')].map((letter) => letters.indexOf(letter))
  const size = [...short(rows[0]!.length), ...short(rows.length)]
  const flags = (disposal << 2) | Number(pixels.includes(0))
  return [
    ...[0x21, 0xf9, 4, flags, ...short(delay), 0, 0],
    ...[0x2c, ...short(x), ...short(y), ...size, 0],
    ...[7, pixels.length + 2, CLEAR, ...pixels, END, 0],
  ]
}

/** The letters of a picture's pixels, row after row. */
export function tinyRows(rgba: Uint8ClampedArray, width: number): string[] {
  const pixels = Array.from({ length: rgba.length / 4 }, (_, at) => {
    const [red, green, blue] = rgba.subarray(at * 4)
    return red ? 'r' : green ? 'g' : blue ? 'b' : '.'
  })
  return Array.from({ length: pixels.length / width }, (_, row) =>
    pixels.slice(row * width, (row + 1) * width).join(''),
  )
}
