import { BLOCK_BYTES } from './packageSizes'

/** Which blocks of a new package the installed one holds already. */
export class ApkReuse {
  constructor(
    /** The installed package. */
    readonly path: string,
    /** Of the new one. */
    readonly size: number,
    /** Where each block of the new package lies in the installed one, or -1. */
    private readonly offsets: readonly number[],
  ) {}

  /** Where the block that begins here lies in the installed package, or -1. */
  installedOffset(offset: number): number {
    return offset % BLOCK_BYTES === 0 ? (this.offsets[offset / BLOCK_BYTES] ?? -1) : -1
  }

  /** How far one goes on from here with a single copy, or a single download. At most `count`. */
  runLength(offset: number, count: number): number {
    const start = this.installedOffset(offset)
    const goesOn = (length: number) => {
      const block = this.installedOffset(offset + length)
      return start < 0 ? block < 0 : block === start + length
    }
    let length = 0
    while (length < count && offset + length < this.size && goesOn(length)) length += BLOCK_BYTES
    return Math.min(length, count)
  }
}
