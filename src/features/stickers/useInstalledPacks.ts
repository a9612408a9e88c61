import { useWatch } from '@/core/container/react'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import type { StickerPack } from '@/domain/stickers/StickerPack'
import { stickerCatalogProvider } from '@/domain/stickers/stickerCatalogProvider'

/** The packs that the user has, in the user's order. Those that the server offers no longer are left out. */
export function useInstalledPacks(): readonly StickerPack[] {
  const installed = useWatch(emojiStoreProvider, ({ installedPackIds }) => installedPackIds)
  const catalog = useWatch(stickerCatalogProvider)
  return installed.flatMap((id) => catalog.find((pack) => pack.id === id) ?? [])
}
