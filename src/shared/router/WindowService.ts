type Closer = () => boolean

/**
 * What a desktop's window asks before it closes: the preview on top goes first. A browser closes its window
 * without asking anybody.
 */
export class WindowService {
  static readonly instance = new WindowService()

  private readonly closers = new Map<object, Closer>()

  registerPreviewClose(host: object, close: Closer): void {
    this.closers.set(host, close)
  }

  unregisterPreviewClose(host: object): void {
    this.closers.delete(host)
  }

  /** Answers whether a preview has closed in the window's place. */
  closePreview(): boolean {
    return [...this.closers.values()].some((close) => close())
  }
}
