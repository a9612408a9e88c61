import type { ReactNode } from 'react'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { clampLines } from '@/shared/utils/clampLines'
import ChevronIcon from '~icons/ic/round-chevron-right'
import styles from './PreferenceRow.module.css'

export interface RowWords {
  icon?: ReactNode
  title: string
  /** A colour of the theme, for what is done at once instead of led to. */
  titleColor?: string
  /** Under the title, as long as it likes. */
  subtitle?: ReactNode
  /** At the end of the row: what is chosen now. */
  value?: string
}

interface Props extends RowWords {
  /** After the value: a picture, a badge, a spinner. A button only where the row itself takes no taps. */
  trailing?: ReactNode
  /** Without it the row only tells something. */
  onTap?: () => void
  /** Default: where a tap leads somewhere and nothing trails. */
  showChevron?: boolean
}

/** A row of a `PreferenceGroup`: what it is, what is chosen, and the way to change it. */
export function PreferenceRow({ trailing, onTap, showChevron, ...words }: Props) {
  const leadsOn = showChevron ?? !(trailing || words.titleColor)
  const content = (
    <>
      <Words {...words} />
      {trailing && <span className={styles.trailing}>{trailing}</span>}
      {onTap && leadsOn && <ChevronIcon className={styles.chevron} />}
    </>
  )
  if (!onTap) return <div className={styles.row}>{content}</div>
  const tap = () => {
    GlobalHaptics.selection()
    onTap()
  }
  return (
    <button type="button" className={styles.row} onClick={tap}>
      {content}
    </button>
  )
}

export function Words({ icon, title, titleColor, subtitle, value }: RowWords) {
  return (
    <>
      {icon && <span className={styles.icon}>{icon}</span>}
      <span className={styles.words}>
        <span className={styles.title} style={{ color: titleColor }}>
          {title}
        </span>
        {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
      </span>
      {value && (
        <span className={styles.value} style={clampLines(2)}>
          {value}
        </span>
      )}
    </>
  )
}
