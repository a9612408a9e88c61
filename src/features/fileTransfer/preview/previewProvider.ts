import { Notifier } from '@/core/container/Notifier'
import { notifierFamily } from '@/core/container/provider'
import { assistantMedia } from '@/domain/fileTransfer/assistantMedia'
import { messageFiles } from '@/domain/storage/messageFiles'
import { localFiles } from '@/platform/localFiles'
import { readPictureSize } from '@/platform/readPictureSize'
import type { FileItem, ItemFiles } from '../ItemFiles'
import { itemFilesProvider } from '../transfersProvider'

type Preview =
  | { readonly status: 'coming' /** 0 to 1. */; readonly progress?: number }
  | { readonly status: 'failed' }
  | { readonly status: 'ready'; readonly file: File /** On this device. */; readonly path: string }

/** The file of a photo or video, kept on the device for as long as it is looked at. */
class PreviewNotifier extends Notifier<Preview> {
  private readonly ending = new AbortController()

  constructor(
    private readonly files: ItemFiles,
    private readonly item: FileItem,
  ) {
    super({ status: 'coming' })
    void this.load()
  }

  override dispose(): void {
    if (this.state.status === 'ready') void messageFiles.remove([this.state.path])
    super.dispose()
    this.ending.abort()
  }

  private async load(): Promise<void> {
    try {
      const { signal } = this.ending
      const file = await this.files.load(this.item, { signal, onProgress: this.follow })
      const isPicture = assistantMedia(file.name) === 'image'
      if (isPicture && !(await readPictureSize(file))) throw new Error('No picture')
      if (!this.mounted) return
      const { path } = localFiles.keep(file)
      void messageFiles.spare([path])
      this.publish({ status: 'ready', file, path })
    } catch (error) {
      console.debug('[FileTransfer] No preview:', error)
      this.publish({ status: 'failed' })
    }
  }

  private readonly follow = (received: number, total: number): void => {
    if (total <= 0) return
    const progress = Math.floor((received / total) * 100) / 100
    const { state } = this
    if (state.status === 'coming' && state.progress !== progress) {
      this.publish({ status: 'coming', progress })
    }
  }
}

export const previewProvider = notifierFamily(
  (ref, item: FileItem) => new PreviewNotifier(ref.watch(itemFilesProvider), item),
)
