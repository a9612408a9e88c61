import { useRef } from 'react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { copyText } from '@/platform/clipboard'
import { useClose } from '@/shared/router/page'
import { useGrowth } from '@/shared/utils/useGrowth'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'
import { copyFailed } from './copyFailed'
import styles from './SelectableText.module.css'

/** The words of a message, for whoever needs only some of them. */
export function SelectableText({ text }: { text: string }) {
  useLanguage()
  const close = useClose()
  const field = useRef<HTMLTextAreaElement>(null)
  useGrowth(field, text)
  const copyAll = async () => {
    if (await copyText(text)) close()
    else AppSnackBar.show(localized(copyFailed))
  }
  const actions = (
    <>
      <Button look="text" onClick={() => void copyAll()}>
        {localized({ zhCN: '复制全文', zhTW: '複製全文', en: 'Copy all' })}
      </Button>
      <Button look="text" onClick={() => close()}>
        {localized({ zhCN: '关闭', zhTW: '關閉', en: 'Close' })}
      </Button>
    </>
  )
  return (
    <DialogContent title={localized(title)} actions={actions}>
      <textarea
        ref={field}
        className={styles.text}
        aria-label={localized(title)}
        dir="auto"
        readOnly
        value={text}
      />
    </DialogContent>
  )
}

const title = { zhCN: '选择文字', zhTW: '選取文字', en: 'Select text' }
