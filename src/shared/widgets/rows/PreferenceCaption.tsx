import styles from './PreferenceCaption.module.css'

/** Stands above a `PreferenceGroup`. */
export function PreferenceCaption({ text }: { text: string }) {
  return <h2 className={styles.caption}>{text}</h2>
}
