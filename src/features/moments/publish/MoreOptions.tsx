import { useState } from 'react'
import { localized } from '@/core/i18n/localized'
import ChevronIcon from '~icons/ic/round-chevron-right'
import TuneIcon from '~icons/ic/round-tune'
import { ComposeToolbar } from './ComposeToolbar'
import styles from './OptionRow.module.css'

export function MoreOptions() {
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <button
        type="button"
        className={styles.row}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        <TuneIcon />
        <span className={styles.title}>
          {localized({ zhCN: '更多选项', zhTW: '更多選項', en: 'More options' })}
        </span>
        <ChevronIcon className={styles.chevron} />
      </button>
      {isOpen && <ComposeToolbar />}
    </>
  )
}
