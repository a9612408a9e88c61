import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { useClose } from '@/shared/router/page'
import { Button } from './Button'
import { DialogContent } from './DialogContent'
import { showDialog } from './showDialog'

/** Tells something that the user should read before going on. */
export function showNote(message: string): Promise<void> {
  return showDialog<void>(<Note message={message} />)
}

function Note({ message }: { message: string }) {
  useLanguage()
  const close = useClose()
  const ok = (
    <Button look="text" onClick={() => close()}>
      {localized(understood)}
    </Button>
  )
  return <DialogContent actions={ok}>{message}</DialogContent>
}

const understood = { zhCN: '确定', zhTW: '確定', en: 'OK' }
