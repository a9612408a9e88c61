import { anyText, Fields, readEach } from '@/core/utils/json'
import { firstOfEachId } from './firstOfEachId'
import type { StickerPack } from './StickerPack'
import { clampText } from './tidyTexts'

const MOST_STICKERS = 500

/** The packs of the server's catalogue that can be shown, each id once. */
export function readCatalog(data: unknown): readonly StickerPack[] {
  const packs = readEach(Fields.of(data).list('list') ?? [], readPack)
  return firstOfEachId(packs).filter(
    ({ id, name, stickerFiles }) => id && name && stickerFiles.length > 0,
  )
}

function readPack(json: Fields): StickerPack {
  const read = (key: string, longest: number) => clampText(json.anyText(key, ''), longest)
  const stickerFiles = (json.list('sticker_files') ?? [])
    .map((file) => clampText(anyText(file) ?? '', 100))
    .filter((file) => file !== '')
    .slice(0, MOST_STICKERS)
  return {
    id: read('id', 64),
    name: read('name', 100),
    description: read('description', 255),
    previewEmoji: read('preview_emoji', 16),
    previewFile: read('preview_file', 100) || (stickerFiles[0] ?? ''),
    stickerFiles,
    isBuiltIn: json.isTrue('is_built_in'),
  }
}
