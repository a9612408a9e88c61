import styles from './PreferenceCaption.module.css'

/** Explains the `PreferenceGroup` above it. */
export function PreferenceNote({ text }: { text: string }) {
  return <p className={styles.caption}>{text}</p>
}
