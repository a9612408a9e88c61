import styles from './TabBar.module.css'

interface Props {
  labels: readonly string[]
  selected: number
  onSelect: (index: number) => void
}

/** Leads through the parts of a page. */
export function TabBar({ labels, selected, onSelect }: Props) {
  return (
    <div className={styles.tabs}>
      {labels.map((label, index) => (
        <button
          key={label}
          type="button"
          className={styles.tab}
          aria-current={index === selected}
          onClick={() => onSelect(index)}
        >
          {label}
        </button>
      ))}
    </div>
  )
}
