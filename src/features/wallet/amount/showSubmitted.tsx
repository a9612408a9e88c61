import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'
import { showDialog } from '@/shared/widgets/showDialog'
import DoneIcon from '~icons/ic/round-check-circle'

/** Tells that a request about money is on its way, and what comes next. */
export function showSubmitted(title: Texts, message: Texts): Promise<void> {
  return showDialog<void>(<Submitted title={title} message={message} />, { dismissible: false })
}

function Submitted({ title, message }: { title: Texts; message: Texts }) {
  useLanguage()
  const close = useClose()
  const done = (
    <Button wide onClick={() => close()}>
      {localized({ zhCN: '完成', zhTW: '完成', en: 'Done' })}
    </Button>
  )
  return (
    <DialogContent icon={<DoneIcon />} title={localized(title)} actions={done}>
      {localized(message)}
    </DialogContent>
  )
}
