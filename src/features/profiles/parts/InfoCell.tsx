import type { ReactNode } from 'react'
import ChevronIcon from '~icons/ic/round-chevron-right'
import styles from './InfoCell.module.css'

interface Props {
  icon?: ReactNode
  /** A colour of the theme, as in `var(--success)`. */
  iconColor?: string
  /** Puts the icon on a tile in a breath of its colour. */
  tile?: boolean
  title: string
  /** A colour of the theme. */
  titleColor?: string
  /** The title is drawn in the colour of warnings. */
  destructive?: boolean
  /** What the title speaks of; as long as it likes. */
  value?: string
  /** In place of the chevron: a count, a badge. */
  trailing?: ReactNode
  /** Without it the row only tells something. */
  onTap?: () => void
}

/** A row of an `InfoSection`. */
export function InfoCell(props: Props) {
  const { icon, iconColor, tile, title, titleColor, value, destructive, onTap } = props
  const { trailing = onTap && <ChevronIcon className={styles.chevron} /> } = props
  const row = (
    <>
      {icon && (
        <span className={tile ? styles.tile : styles.icon} style={{ color: iconColor }}>
          {icon}
        </span>
      )}
      <span
        className={destructive ? styles.destructive : styles.title}
        style={{ color: titleColor }}
      >
        {title}
      </span>
      {value !== undefined && <span className={styles.value}>{value}</span>}
      {trailing && <span className={styles.trailing}>{trailing}</span>}
    </>
  )
  if (!onTap) return <div className={styles.cell}>{row}</div>
  return (
    <button type="button" className={styles.cell} onClick={onTap}>
      {row}
    </button>
  )
}
