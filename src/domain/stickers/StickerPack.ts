import { localized } from '@/core/i18n/localized'
import { builtInPackTexts } from './builtInPackTexts'

/** A named choice of the client's moving emojis. */
export interface StickerPack {
  readonly id: string
  readonly name: string
  readonly description: string
  readonly previewEmoji: string
  /** The drawing that stands for the pack. */
  readonly previewFile: string
  readonly stickerFiles: readonly string[]
  readonly isBuiltIn: boolean
}

export const StickerPack = {
  localizedName: ({ id, name }: StickerPack): string => {
    const texts = builtInPackTexts.get(id)
    return texts ? localized(texts.name) : name
  },

  localizedDescription: ({ id, description }: StickerPack): string => {
    const texts = builtInPackTexts.get(id)
    return texts ? localized(texts.description) : description
  },
}
