import { useWatch } from '@/core/container/react'
import { Button } from '@/shared/widgets/Button'
import { Excerpt } from '@/shared/widgets/Excerpt'
import { useInbox, useTransfers } from '../InboxScope'
import { transfersProvider } from '../transfersProvider'
import styles from './UnsentRow.module.css'

/** What could not be sent waits here for another try. */
export function UnsentRow({ onSent }: { onSent: (what: 'text' | 'file') => void }) {
  const transfers = useTransfers()
  const { unsent, isBusy } = useWatch(transfersProvider(useInbox()))
  if (!unsent || isBusy) return null
  const sendAgain = async () => {
    if (await transfers.sendAgain()) onSent(unsent.file ? 'file' : 'text')
  }
  return (
    <div className={styles.row} role="status">
      <Excerpt className={styles.what} text={`待重试：${unsent.file?.name ?? unsent.text}`} />
      <Button look="text" onClick={() => transfers.forget()}>
        取消
      </Button>
      <Button look="text" onClick={() => void sendAgain()}>
        重试
      </Button>
    </div>
  )
}
