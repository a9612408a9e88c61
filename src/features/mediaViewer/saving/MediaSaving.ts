import { Notifier } from '@/core/container/Notifier'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { mediaFile } from '@/domain/media/mediaFile'
import { hasAlbum, isRefusedByUser, saveToAlbum } from '@/platform/album'
import { type SavedKind, savingTexts } from './savingTexts'

/** Puts a photo or video into the album of the device, once. */
export class MediaSaving extends Notifier<'idle' | 'saving' | 'saved'> {
  constructor(
    private readonly source: string,
    private readonly kind: SavedKind,
  ) {
    super('idle')
  }

  async save(): Promise<void> {
    if (this.state !== 'idle') return
    const texts = savingTexts[this.kind]
    this.publish('saving')
    try {
      const file = await mediaFile(this.source, { video: this.kind === 'video' })
      await saveToAlbum(file)
      this.publish('saved')
      if (hasAlbum()) AppSnackBar.success(localized(texts.saved))
    } catch (error) {
      console.debug('[Media] Not saved:', error)
      this.publish('idle')
      if (isRefusedByUser(error)) AppSnackBar.warning(localized(texts.refused))
      else AppSnackBar.error(localized(texts.failed))
    }
  }
}
