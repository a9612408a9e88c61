import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import { SerialQueue } from '@/core/utils/SerialQueue'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'
import { showDialog } from '@/shared/widgets/showDialog'
import WarningIcon from '~icons/ic/round-warning-amber'
import styles from './showTooLarge.module.css'

export const MEBIBYTE = 1024 * 1024

interface TooLarge {
  /** What it is, as in "This video is too large". */
  readonly kind: Texts
  /** In bytes. */
  readonly size: number
  readonly limit: number
}

const notices = new SerialQueue()

/** Tells the user that the server does not take such a large file; of several files one after another. */
export const showTooLarge = (file: TooLarge) =>
  notices.run(() => showDialog(<TooLargeNotice {...file} />))

function TooLargeNotice({ kind, size, limit }: TooLarge) {
  useLanguage()
  const close = useClose()
  const values = {
    kind: localized(kind),
    size: (size / MEBIBYTE).toFixed(1),
    limit: (limit / MEBIBYTE).toFixed(0),
  }
  const button = (
    <Button wide onClick={() => close()}>
      {localized({ zhCN: '我知道了', zhTW: '我知道了', en: 'Got it' })}
    </Button>
  )
  return (
    <DialogContent
      icon={<WarningIcon className={styles.icon} />}
      title={fill(localized(title), values)}
      actions={button}
    >
      <p>{fill(localized(detail), values)}</p>
      <p className={styles.hint}>{fill(localized(hint), values)}</p>
    </DialogContent>
  )
}

const title = { zhCN: '{kind}过大', zhTW: '{kind}過大', en: 'This {kind} is too large' }

const detail = {
  zhCN: '当前{kind}大小 {size}MB，超出限制 {limit}MB',
  zhTW: '目前{kind}大小 {size}MB，超出限制 {limit}MB',
  en: 'Current {kind} size is {size}MB, exceeding the {limit}MB limit',
}

const hint = {
  zhCN: '请选择较小的{kind}或进行压缩后重试',
  zhTW: '請選擇較小的{kind}或壓縮後重試',
  en: 'Please choose a smaller {kind} or compress it and try again',
}
