import { startWorker } from '../startWorker'
import type { GifFacts, GifFrameWanted, GifWanted } from './gif.worker'
import gifWorker from './gif.worker?worker&url'

/** No frame of it can be had by itself. */
export class UnplayableGif extends Error {}

interface Question {
  resolve(answer: unknown): void
  reject(error: Error): void
}

const open = new Set<GifDrawing>()
let worker: Worker | undefined

/** One GIF and its element, which shows the frame that was asked for last. */
export class GifDrawing {
  readonly element = document.createElement('canvas')
  /** When each frame ends, in milliseconds from the start of the first one. */
  frameEnds: readonly number[] = []
  private readonly screen = this.element.getContext('bitmaprenderer')
  private readonly line = new MessageChannel()
  private question: Question | undefined

  private constructor() {
    open.add(this)
    this.line.port1.onmessage = ({ data }) => {
      if (data instanceof Error) this.question?.reject(data)
      else this.question?.resolve(data)
    }
  }

  /** @param longestSide in pixels: larger pictures are made smaller */
  static async open(bytes: Blob, longestSide: number): Promise<GifDrawing> {
    const gif = new GifDrawing()
    try {
      await gif.start({ bytes, longestSide })
      return gif
    } catch (error) {
      gif.close()
      throw new UnplayableGif('No frames', { cause: error })
    }
  }

  /** Settles when the frame is there. One at a time. */
  async show(frame: number): Promise<void> {
    const picture = await this.ask(() => this.want(frame))
    this.screen?.transferFromImageBitmap(picture as ImageBitmap)
  }

  close(): void {
    open.delete(this)
    this.want(null)
    this.line.port1.close()
    this.question?.reject(new UnplayableGif('Closed'))
  }

  private async start(wanted: GifWanted): Promise<void> {
    const { port2 } = this.line
    const facts = await this.ask(() => drawingWorker().postMessage(wanted, [port2]))
    const { width, height, frameEnds } = facts as GifFacts
    this.element.width = width
    this.element.height = height
    this.frameEnds = frameEnds
  }

  private want(frame: GifFrameWanted): void {
    this.line.port1.postMessage(frame)
  }

  private ask(send: () => void): Promise<unknown> {
    return new Promise((resolve, reject) => {
      if (!open.has(this)) throw new UnplayableGif('Closed')
      this.question = { resolve, reject }
      send()
    })
  }
}

/** One for all GIFs; a new one when it has failed. */
function drawingWorker(): Worker {
  if (worker) return worker
  worker = startWorker(gifWorker)
  worker.onerror = () => {
    worker?.terminate()
    worker = undefined
    for (const gif of [...open]) gif.close()
  }
  return worker
}
