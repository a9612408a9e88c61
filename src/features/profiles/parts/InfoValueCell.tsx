import cell from './InfoCell.module.css'
import styles from './InfoValueCell.module.css'

interface Props {
  value: string
  /** Says under the value what it is. */
  label: string
  /** A colour of the theme. */
  valueColor?: string
  onTap?: () => void
}

/** A row of an `InfoSection` that shows a value, such as "@brindo_news". */
export function InfoValueCell({ value, label, valueColor, onTap }: Props) {
  const lines = (
    <span className={styles.lines}>
      <span style={{ color: valueColor }}>{value}</span>
      <span className={styles.label}>{label}</span>
    </span>
  )
  if (!onTap) return <div className={cell.cell}>{lines}</div>
  return (
    <button type="button" className={cell.cell} onClick={onTap}>
      {lines}
    </button>
  )
}
