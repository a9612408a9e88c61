import styles from './Spinner.module.css'

/** Takes the colour of the text around it. */
export function Spinner({ size = 24 }: { size?: number }) {
  return (
    <svg
      className={styles.spinner}
      width={size}
      height={size}
      viewBox="0 0 24 24"
      role="presentation"
    >
      <circle cx="12" cy="12" r="10" />
    </svg>
  )
}
