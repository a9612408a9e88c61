import { Notifier } from '@/core/container/Notifier'
import { HttpFailure, isUnanswered } from '@/platform/http'
import type { OpenPicture, PictureSize } from '@/platform/openPicture'

export type Picture =
  | { readonly status: 'loading' }
  | {
      readonly status: 'failed'
      readonly isUnanswered: boolean
      /** It has come, and cannot be drawn. */
      readonly isBroken: boolean
    }
  | ({ readonly status: 'ready'; readonly url: string } & PictureSize)

/** One picture, open for all views that draw it and closed after the last of them. */
export class PictureNotifier extends Notifier<Picture> {
  private opened: OpenPicture | undefined
  private readonly ending = new AbortController()

  /** @param open with a signal that ends when nobody wants to see the picture any more */
  constructor(private readonly open: (wanted: AbortSignal) => Promise<OpenPicture>) {
    super({ status: 'loading' })
    void this.load()
  }

  retry(): void {
    if (this.state.status !== 'failed') return
    this.publish({ status: 'loading' })
    void this.load()
  }

  /** The server can be heard again. */
  reconnected(): void {
    if (this.state.status === 'failed' && this.state.isUnanswered) this.retry()
  }

  override dispose(): void {
    super.dispose()
    this.ending.abort()
    this.opened?.close()
  }

  private async load(): Promise<void> {
    try {
      const picture = await this.open(this.ending.signal)
      if (!this.mounted) return picture.close()
      this.opened = picture
      const { url, width, height } = picture
      this.publish({ status: 'ready', url, width, height })
    } catch (error) {
      if (!this.mounted) return
      console.debug('[Media] Picture not shown:', error instanceof Error ? error.message : error)
      const isBroken = !(error instanceof HttpFailure)
      this.publish({ status: 'failed', isUnanswered: isUnanswered(error), isBroken })
    }
  }
}
