import { useState } from 'react'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { isEmptyMoment } from '@/domain/moments/publishing/WrittenMoment'
import { passFocusOn } from '@/shared/utils/passFocusOn'
import { Button } from '@/shared/widgets/Button'
import { confirm } from '@/shared/widgets/DialogContent'
import { useWriting } from './Composing'
import styles from './LeftFromBefore.module.css'

/** Tells whoever opens the page why it is not empty, and lets them begin anew. */
export function LeftFromBefore() {
  const { writing, written, isBusy } = useWriting()
  const [wasLeft] = useState(() => !isEmptyMoment(written) && !isBusy)
  if (!wasLeft || isBusy || isEmptyMoment(written)) return null
  const clear = async () => {
    if (await confirm({ title: localized(question), agree: text('clear'), destructive: true })) {
      writing.clear()
    }
  }
  return (
    <p ref={passFocusOn} className={styles.note}>
      {localized({
        zhCN: '上次未发布的内容',
        zhTW: '上次未發佈的內容',
        en: 'Left from last time',
      })}
      <Button look="text" onClick={clear}>
        {text('clear')}
      </Button>
    </p>
  )
}

const question = {
  zhCN: '清除这些内容？',
  zhTW: '清除這些內容？',
  en: 'Clear what you have written?',
}
