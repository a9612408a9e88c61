import '../olderEngines'
import { GifScreen } from './GifScreen'
import { type Gif, readGif } from './readGif'

export interface GifWanted {
  readonly bytes: Blob
  /** Pixels; larger pictures are made smaller. */
  readonly longestSide: number
}

/** Which frame to draw; null when the GIF is not needed any more. */
export type GifFrameWanted = number | null

/** What is told first. */
export interface GifFacts {
  readonly width: number
  readonly height: number
  readonly frameEnds: readonly number[]
}

/** Pixels of all GIFs together: a small file may unpack to more than the device's memory. */
const ROOM = 32_000_000
let taken = 0

// Draws all GIFs, each over a line of its own: a frame's number comes in, its picture goes out.
self.onmessage = async ({ data, ports }: MessageEvent<GifWanted>) => {
  const line = ports[0]!
  try {
    const gif = readGif(new Uint8Array(await data.bytes.arrayBuffer()))
    if (taken + pixelsOf(gif) > ROOM) throw new Error('No room for another GIF')
    const size = sizeWithin(gif, data.longestSide)
    line.onmessage = drawer(gif, size, line)
    line.postMessage({ ...size, frameEnds: gif.frameEnds } satisfies GifFacts)
  } catch (error) {
    line.postMessage(error)
  }
}

/** Milliseconds; then it is the turn of the other GIFs. */
const TURN = 10

/** Done when everybody else has had a turn. */
const pause = () => new Promise((resolve) => setTimeout(resolve))

function drawer(gif: Gif, size: Size, line: MessagePort) {
  const screen = new GifScreen(gif)
  const image = new ImageData(screen.bytes, gif.width)
  const options = { resizeWidth: size.width, resizeHeight: size.height }
  let isOpen = true
  taken += pixelsOf(gif)

  const show = async (frame: number) => {
    let begun = performance.now()
    for (const _ of screen.show(frame)) {
      if (performance.now() - begun < TURN) continue
      await pause()
      if (!isOpen) return
      begun = performance.now()
    }
    const picture = await createImageBitmap(image, options)
    line.postMessage(picture, [picture])
  }
  return async ({ data: frame }: MessageEvent<GifFrameWanted>) => {
    if (frame === null) {
      isOpen = false
      taken -= pixelsOf(gif)
      return
    }
    try {
      await show(frame)
    } catch (error) {
      line.postMessage(error)
    }
  }
}

type Size = Pick<Gif, 'width' | 'height'>

const pixelsOf = ({ width, height }: Size) => width * height

function sizeWithin({ width, height }: Size, longestSide: number): Size {
  const scale = Math.min(1, longestSide / Math.max(width, height))
  const scaled = (side: number) => Math.max(1, Math.round(side * scale))
  return { width: scaled(width), height: scaled(height) }
}
