import { useNotifier } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { emojiStoreProvider } from '@/domain/stickers/emojiStoreProvider'
import type { StickerPack } from '@/domain/stickers/StickerPack'
import { Button } from '@/shared/widgets/Button'
import { packTexts } from './packTexts'

interface Props {
  pack: StickerPack
  onInstalled?: () => void
}

export function InstallButton({ pack, onInstalled }: Props) {
  const store = useNotifier(emojiStoreProvider)
  const install = () => {
    GlobalHaptics.medium()
    void store.addPack(pack.id)
    onInstalled?.()
  }
  return <Button onClick={install}>{localized(packTexts.install)}</Button>
}
