import type { ApkReuse } from './ApkReuse'
import { newPiece, type Piece } from './PieceRequests'
import { BLOCK_BYTES } from './packageSizes'

const MAX_PIECE_BYTES = 2 * 1024 * 1024
/** Until it is known which blocks the installed package holds: later ones need not be fetched. */
const MAX_EARLY_PIECE_BYTES = 512 * 1024

/** A run of blocks that the installed package holds, too. */
interface InstalledRun {
  readonly path: string
  readonly installedOffset: number
  readonly offset: number
  readonly length: number
}

/** Which part of the package is wanted next. */
export class PiecePlan {
  private reuse: ApkReuse | undefined
  private isReuseOpen: boolean

  constructor(
    readonly size: number,
    /** Nobody was asked yet for what begins here. */
    public next: number,
    reuse: Promise<ApkReuse | undefined> | undefined,
  ) {
    this.isReuseOpen = reuse !== undefined
    void reuse?.then((found) => {
      this.reuse = found?.size === size ? found : undefined
      this.isReuseOpen = false
    })
  }

  get rest(): number {
    return this.size - this.next
  }

  /** A piece that takes about a second at this rate. */
  take(rate: number): Piece {
    const limit = this.isReuseOpen ? MAX_EARLY_PIECE_BYTES : MAX_PIECE_BYTES
    const wanted = Math.max(Math.round(rate / BLOCK_BYTES), 1) * BLOCK_BYTES
    const length = this.runLength(Math.min(wanted, limit))
    this.next += length
    return newPiece(this.next - length, length)
  }

  takeInstalled(): InstalledRun | undefined {
    const installedOffset = this.reuse?.installedOffset(this.next) ?? -1
    if (!this.reuse || installedOffset < 0) return undefined
    const length = this.runLength(MAX_PIECE_BYTES)
    this.next += length
    return { path: this.reuse.path, installedOffset, offset: this.next - length, length }
  }

  /** The installed package cannot be read: the run is fetched like the rest. */
  giveBack(run: InstalledRun): void {
    this.reuse = undefined
    this.next = run.offset
  }

  private runLength(wanted: number): number {
    const length = Math.min(wanted, this.rest)
    return this.reuse?.runLength(this.next, length) ?? length
  }
}
