/** What happens to a frame's place before the next frame is drawn. */
type Disposal = 'keep' | 'clear' | 'restore'

export interface GifFrame {
  readonly x: number
  readonly y: number
  readonly width: number
  readonly height: number
  readonly isInterlaced: boolean
  /** Red, green and blue, colour after colour. */
  readonly palette: Uint8Array
  /** The colour that leaves what is below. */
  readonly transparent: number | undefined
  readonly disposal: Disposal
  /** How many bits the first codes have, less one. */
  readonly codeSize: number
  /** The packed pixels, still in their blocks. */
  readonly blocks: Uint8Array
}

export interface Gif {
  readonly width: number
  readonly height: number
  readonly frames: readonly GifFrame[]
  /** When each frame ends, in milliseconds from the start of the first one. */
  readonly frameEnds: readonly number[]
}

const MAX_PIXELS = 32_000_000
const MAX_FRAMES = 10_000
/** For frames that name no time, or one that no screen can keep; milliseconds. */
const USUAL_DELAY_MS = 100

const EXTENSION = 0x21
const FRAME_CONTROL = 0xf9
const IMAGE = 0x2c
const END = 0x3b

/** What the next image block is told beforehand. */
interface FrameControl {
  delay: number
  disposal: Disposal
  transparent: number | undefined
}

const usual: FrameControl = { delay: USUAL_DELAY_MS, disposal: 'keep', transparent: undefined }

/** Finds the frames of a GIF without unpacking them. Fails for anything that is none. */
export function readGif(bytes: Uint8Array): Gif {
  const reader = new Reader(bytes)
  if (!/^GIF8[79]a$/.test(String.fromCharCode(...reader.take(6)))) throw new InvalidGif()
  const size = reader.size()
  const colors = reader.byte()
  reader.take(2)
  const palette = reader.palette(colors)

  const frames: GifFrame[] = []
  const frameEnds: number[] = []
  let control = usual
  while (!reader.isAtEnd) {
    const block = reader.byte()
    if (block === END) break
    if (block === EXTENSION) control = readExtension(reader) ?? control
    else if (block === IMAGE) {
      if (frames.length === MAX_FRAMES) throw new InvalidGif()
      frames.push(readFrame(reader, palette, control))
      frameEnds.push((frameEnds.at(-1) ?? 0) + control.delay)
      control = usual
    } else if (block !== 0) throw new InvalidGif()
  }
  if (frames.length === 0) throw new InvalidGif()
  return { ...size, frames, frameEnds }
}

class InvalidGif extends Error {
  constructor() {
    super('Invalid or unsupported GIF')
  }
}

function readExtension(reader: Reader): FrameControl | undefined {
  if (reader.byte() !== FRAME_CONTROL) {
    reader.blocks()
    return undefined
  }
  if (reader.byte() !== 4) throw new InvalidGif()
  const flags = reader.byte()
  const hundredths = reader.short()
  const transparent = reader.byte()
  if (reader.byte() !== 0) throw new InvalidGif()
  return {
    delay: hundredths > 1 ? hundredths * 10 : USUAL_DELAY_MS,
    disposal: disposals[(flags >> 2) & 7] ?? 'keep',
    transparent: flags & 1 ? transparent : undefined,
  }
}

const disposals: readonly Disposal[] = ['keep', 'keep', 'clear', 'restore']

function readFrame(reader: Reader, shared: Uint8Array, control: FrameControl): GifFrame {
  const { disposal, transparent } = control
  const [x, y] = [reader.short(), reader.short()]
  const size = reader.size()
  const flags = reader.byte()
  const own = reader.palette(flags)
  const codeSize = reader.byte()
  const isInterlaced = (flags & 0x40) !== 0
  const palette = own.length > 0 ? own : shared
  const blocks = reader.blocks()
  return { x, y, ...size, isInterlaced, palette, transparent, disposal, codeSize, blocks }
}

/** Reads on from where it was; never beyond the end. */
class Reader {
  private at = 0

  constructor(private readonly bytes: Uint8Array) {}

  get isAtEnd(): boolean {
    return this.at === this.bytes.length
  }

  take(count: number): Uint8Array {
    const start = this.at
    this.at += count
    if (this.at > this.bytes.length) throw new InvalidGif()
    return this.bytes.subarray(start, this.at)
  }

  byte(): number {
    return this.take(1)[0]!
  }

  short(): number {
    return this.byte() + 256 * this.byte()
  }

  size(): { width: number; height: number } {
    const [width, height] = [this.short(), this.short()]
    const pixels = width * height
    if (pixels === 0 || pixels > MAX_PIXELS) throw new InvalidGif()
    return { width, height }
  }

  /** Empty where the flags say that there is none. */
  palette(flags: number): Uint8Array {
    return this.take(flags & 0x80 ? 3 * 2 ** ((flags & 7) + 1) : 0)
  }

  /** All blocks up to an empty one, with their lengths. */
  blocks(): Uint8Array {
    const start = this.at
    for (let length = this.byte(); length > 0; length = this.byte()) this.take(length)
    return this.bytes.subarray(start, this.at)
  }
}
