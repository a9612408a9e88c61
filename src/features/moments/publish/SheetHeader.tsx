import type { ReactNode } from 'react'
import { text } from '@/core/i18n/text'
import { useClose } from '@/shared/router/page'
import { IconButton } from '@/shared/widgets/IconButton'
import CloseIcon from '~icons/ic/round-close'
import styles from './SheetHeader.module.css'

/** What a sheet asks for, and the way out of it. */
export function SheetHeader({ title, note }: { title: ReactNode; note?: ReactNode }) {
  const close = useClose()
  return (
    <header className={styles.header}>
      <div>
        <h2 className={styles.title}>{title}</h2>
        {note && <p className={styles.note}>{note}</p>}
      </div>
      <IconButton
        icon={<CloseIcon />}
        label={text('cancel')}
        title={text('cancel')}
        onClick={() => close()}
      />
    </header>
  )
}
