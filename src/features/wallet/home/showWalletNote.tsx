import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'
import { showDialog } from '@/shared/widgets/showDialog'

/** Tells something about the wallet. */
export function showWalletNote(title: Texts, message: string): Promise<void> {
  return showDialog<void>(<WalletNote title={title} message={message} />)
}

function WalletNote({ title, message }: { title: Texts; message: string }) {
  useLanguage()
  const close = useClose()
  const ok = (
    <Button look="text" onClick={() => close()}>
      {localized(understood)}
    </Button>
  )
  return (
    <DialogContent title={localized(title)} actions={ok}>
      {message}
    </DialogContent>
  )
}

const understood = { zhCN: '我知道了', zhTW: '我知道了', en: 'OK' }
