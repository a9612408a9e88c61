import { Notifier } from '@/core/container/Notifier'
import type { OpenPicture, PictureSize } from '@/platform/openPicture'

export type Picture =
  | { readonly status: 'loading' | 'failed' }
  | ({ readonly status: 'ready'; readonly url: string } & PictureSize)

/** One picture, open for all views that draw it and closed after the last of them. */
export class PictureNotifier extends Notifier<Picture> {
  private opened: OpenPicture | undefined

  constructor(private readonly open: () => Promise<OpenPicture>) {
    super({ status: 'loading' })
    void this.load()
  }

  retry(): void {
    if (this.state.status !== 'failed') return
    this.publish({ status: 'loading' })
    void this.load()
  }

  override dispose(): void {
    super.dispose()
    this.opened?.close()
  }

  private async load(): Promise<void> {
    try {
      const picture = await this.open()
      if (!this.mounted) return picture.close()
      this.opened = picture
      const { url, width, height } = picture
      this.publish({ status: 'ready', url, width, height })
    } catch (error) {
      console.debug('[Media] Picture not shown:', error instanceof Error ? error.message : error)
      this.publish({ status: 'failed' })
    }
  }
}
