import type { ReactNode } from 'react'
import { type Provider, provider } from '@/core/container/provider'
import { useWatch } from '@/core/container/react'
import { text } from '@/core/i18n/text'
import { Spoken } from '@/shared/widgets/Spoken'
import styles from './NavItem.module.css'

interface Props {
  label: string
  idle: ReactNode
  active: ReactNode
  selected: boolean
  count?: Provider<number>
  onTap: () => void
}

const nothing = provider(() => 0)

/** One tab of the bar. */
export function NavItem({ label, idle, active, selected, count = nothing, onTap }: Props) {
  const unread = useWatch(count)
  return (
    <button type="button" className={styles.item} aria-current={selected && 'page'} onClick={onTap}>
      <span className={styles.icon}>
        {selected ? active : idle}
        {unread > 0 && (
          <span className={styles.badge} aria-hidden="true">
            {unread > 99 ? '99+' : unread}
          </span>
        )}
      </span>
      <span className={styles.label}>{label}</span>
      {unread > 0 && <Spoken>{text('unread_count', { count: unread })}</Spoken>}
    </button>
  )
}
