import type { Gif, GifFrame } from './readGif'
import { unpackPixels } from './unpackPixels'

const BYTES_PER_PIXEL = 4
const OPAQUE = 0xff000000

/** The picture that a GIF shows at a time: each frame is drawn over what the ones before have left. */
export class GifScreen {
  /** Red, green, blue and opacity of all pixels. */
  readonly bytes: Uint8ClampedArray<ArrayBuffer>
  private readonly pixels: Uint32Array
  private shown = -1
  private saved: Uint32Array | undefined

  constructor(private readonly gif: Gif) {
    this.bytes = new Uint8ClampedArray(gif.width * gif.height * BYTES_PER_PIXEL)
    this.pixels = new Uint32Array(this.bytes.buffer)
  }

  /** Draws up to this frame, with a break after each one: there may be thousands. */
  *show(index: number): Generator<void> {
    const start = this.gif.frames.findLastIndex((frame, at) => at <= index && this.coversAll(frame))
    if (index < this.shown || this.shown < start) this.shown = Math.max(0, start) - 1
    while (this.shown < index) {
      this.showNext()
      yield
    }
  }

  /** Nothing before such a frame has to be drawn. */
  private coversAll({ x, y, width, height, transparent, disposal }: GifFrame): boolean {
    const isFull = x + y === 0 && width >= this.gif.width && height >= this.gif.height
    return isFull && transparent === undefined && disposal !== 'restore'
  }

  private showNext(): void {
    const { frames } = this.gif
    const last = frames[this.shown]
    if (!last) this.pixels.fill(0)
    else if (last.disposal === 'clear') this.clear(last)
    else if (this.saved) this.pixels.set(this.saved)
    this.shown++
    const frame = frames[this.shown]
    if (!frame) throw new Error('No such frame')
    this.saved = frame.disposal === 'restore' ? this.pixels.slice() : undefined
    this.draw(frame)
  }

  private clear({ x, y, width, height }: GifFrame): void {
    const right = Math.min(x + width, this.gif.width)
    const bottom = Math.min(y + height, this.gif.height)
    for (let row = y; row < bottom && x < right; row++) {
      this.pixels.fill(0, row * this.gif.width + x, row * this.gif.width + right)
    }
  }

  private draw(frame: GifFrame): void {
    const colors = colorsOf(frame)
    const numbers = unpackPixels(frame)
    const { x, width } = frame
    const seen = Math.min(width, this.gif.width - x)
    let start = 0
    for (const row of rowsOf(frame)) {
      const end = Math.min(start + seen, numbers.length)
      if (row < this.gif.height) {
        let to = row * this.gif.width + x
        for (let from = start; from < end; from++, to++) {
          const color = colors[numbers[from]!]!
          if (color !== 0) this.pixels[to] = color
        }
      }
      start += width
    }
  }
}

/** As the pixels hold them; 0 leaves what is below. */
function colorsOf({ palette, transparent }: GifFrame): Uint32Array {
  const colors = new Uint32Array(256)
  for (let at = 0; at * 3 < palette.length; at++) {
    const [red = 0, green = 0, blue = 0] = palette.subarray(at * 3, at * 3 + 3)
    colors[at] = OPAQUE | (blue << 16) | (green << 8) | red
  }
  if (transparent !== undefined) colors[transparent] = 0
  return colors
}

/** In the order in which they are stored. */
function* rowsOf({ y, height, isInterlaced }: GifFrame): Generator<number> {
  const passes = isInterlaced ? interlaced : inOrder
  for (const [first, step] of passes) {
    for (let row = first; row < height; row += step) yield y + row
  }
}

const inOrder = [[0, 1]] as const
const interlaced = [
  [0, 8],
  [4, 8],
  [2, 4],
  [1, 2],
] as const
