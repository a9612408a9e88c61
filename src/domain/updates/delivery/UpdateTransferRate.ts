const SAMPLE_MS = 500

/** How fast bytes come, smoothed so that people can read it. */
export class UpdateTransferRate {
  private bytesPerSecond = 0
  private last: { bytes: number; at: number } | undefined

  /** @param at in milliseconds */
  record(bytes: number, at: number): number {
    const { last } = this
    if (last && bytes >= last.bytes) {
      const elapsed = at - last.at
      if (elapsed < SAMPLE_MS) return this.bytesPerSecond
      const newest = Math.floor(((bytes - last.bytes) * 1000) / elapsed)
      const isFirst = this.bytesPerSecond === 0
      this.bytesPerSecond = isFirst ? newest : Math.floor((this.bytesPerSecond + newest) / 2)
    } else {
      this.bytesPerSecond = 0
    }
    this.last = { bytes, at }
    return this.bytesPerSecond
  }
}
