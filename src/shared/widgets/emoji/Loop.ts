import type { AnimationItem } from 'lottie-web'

/** Shows every drawing at its best; some begin with next to nothing. */
const STILL_AT = 0.4

/** What the frames of all loops may take; a phone has to keep photos, too. */
const MOST_BYTES = 48 * 1024 * 1024
let keptBytes = 0

export type Place = CanvasDrawImage & CanvasRect

/** An animation in one size. Each of its frames is drawn once, however often and wherever it is shown. */
export class Loop {
  private readonly count: number
  private readonly size: number
  private readonly columns: number
  /** The frames side by side; missing when there is no room for them. */
  private sheet: OffscreenCanvasRenderingContext2D | undefined
  private readonly kept = new Set<number>()

  constructor(
    private readonly animation: AnimationItem,
    /** Where the animation draws. */
    private readonly stage: OffscreenCanvas,
  ) {
    this.count = animation.totalFrames
    this.size = stage.width
    this.columns = Math.ceil(Math.sqrt(this.count))
  }

  /** @param now milliseconds, by a clock that all loops share */
  frameAt(now: number): number {
    return Math.floor((now / 1000) * this.animation.frameRate) % this.count
  }

  /** For where nothing may move. */
  showStill(place: Place): void {
    this.draw(Math.round(this.count * STILL_AT))
    this.copy(place, this.stage)
  }

  /** Draws a frame over whatever stands there. */
  show(frame: number, place: Place): void {
    this.sheet ??= this.newSheet()
    if (this.sheet) {
      const x = (frame % this.columns) * this.size
      const y = Math.floor(frame / this.columns) * this.size
      if (!this.kept.has(frame)) this.keep(frame, this.sheet, x, y)
      this.copy(place, this.sheet.canvas, x, y)
    } else {
      this.draw(frame)
      this.copy(place, this.stage)
    }
  }

  close(): void {
    if (this.sheet) keptBytes -= this.bytes
    this.animation.destroy()
  }

  private draw(frame: number): void {
    this.animation.goToAndStop(frame, true)
  }

  private keep(frame: number, sheet: Place, x: number, y: number): void {
    this.draw(frame)
    sheet.drawImage(this.stage, x, y)
    this.kept.add(frame)
  }

  private copy(place: Place, from: OffscreenCanvas, x = 0, y = 0): void {
    const { size } = this
    place.clearRect(0, 0, size, size)
    place.drawImage(from, x, y, size, size, 0, 0, size, size)
  }

  private newSheet(): OffscreenCanvasRenderingContext2D | undefined {
    if (keptBytes + this.bytes > MOST_BYTES) return undefined
    const side = this.columns * this.size
    keptBytes += this.bytes
    return new OffscreenCanvas(side, side).getContext('2d') ?? undefined
  }

  private get bytes(): number {
    return (this.columns * this.size) ** 2 * 4
  }
}
