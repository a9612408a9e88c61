import styles from './Excerpt.module.css'

/** More than a few lines hold. */
const MOST_LETTERS = 400

/** The beginning of what somebody wrote, where there is room for a line or a few; the class sets how many. */
export function Excerpt({ text, className }: { text: string; className: string | undefined }) {
  return <span className={`${styles.text} ${className}`}>{text.slice(0, MOST_LETTERS)}</span>
}
