import type { HeldBytes, PackageShell } from '@/platform/packageShell'

/** Pieces come in any order; the file always holds the beginning of the package, without a gap. */
export class PackageWriter {
  private readonly early = new Map<number, HeldBytes>()

  constructor(
    private readonly shell: PackageShell,
    private readonly path: string,
    /** How much of the package is safe. */
    public written: number,
  ) {}

  async store(offset: number, bytes: HeldBytes): Promise<void> {
    this.early.set(offset, bytes)
    for (;;) {
      const next = this.early.get(this.written)
      if (!next) return
      this.early.delete(this.written)
      await this.shell.append(this.path, next)
      this.written += next.length
    }
  }
}
