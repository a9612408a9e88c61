import styles from './LoadingBar.module.css'

/** A thin line that says that something is on its way, above what is there already. */
export function LoadingBar() {
  return <div className={styles.bar} role="progressbar" />
}
