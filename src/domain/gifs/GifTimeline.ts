export interface GifMoment {
  readonly frame: number
  /** Milliseconds until another frame is due; undefined when none will be. */
  readonly wait: number | undefined
  /** It plays once, and that is over. */
  readonly isEnded: boolean
}

/** Tells which frame of a GIF is due: by the clock, so that it is the same one for everybody. */
export class GifTimeline {
  /** @param ends when each frame ends, in milliseconds from the start of the first one */
  constructor(private readonly ends: readonly number[]) {}

  /** Of one pass, in milliseconds. */
  get duration(): number {
    return this.ends.at(-1) ?? 0
  }

  /** @param elapsed milliseconds since the GIF was sent; below 0 on a device whose clock is late */
  at(elapsed: number, playsOnce: boolean): GifMoment {
    if (playsOnce && elapsed >= this.duration) {
      return { frame: this.ends.length - 1, wait: undefined, isEnded: true }
    }
    const now = Math.max(0, elapsed) % this.duration
    const frame = this.ends.findIndex((end) => now < end)
    const stands = this.ends.length === 1 && !playsOnce
    const wait = stands ? undefined : this.ends[frame]! - now - Math.min(0, elapsed)
    return { frame, wait, isEnded: false }
  }
}
