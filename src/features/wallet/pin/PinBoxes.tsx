import { localized } from '@/core/i18n/localized'
import styles from './PinBoxes.module.css'

export const PIN_LENGTH = 6

/** How many digits are typed, and never which. */
export function PinBoxes({ count, isWrong = false }: { count: number; isWrong?: boolean }) {
  const boxes = Array.from({ length: PIN_LENGTH }, (_, index) => {
    const state = index < count ? 'filled' : index === count ? 'next' : 'empty'
    return <span key={index} className={styles[state]} />
  })
  const label = `${localized(typed)} ${count}/${PIN_LENGTH}`
  return (
    <div
      role="status"
      aria-label={label}
      className={`${styles.boxes} ${isWrong ? styles.wrong : ''}`}
    >
      {boxes}
    </div>
  )
}

const typed = { zhCN: '已输入', zhTW: '已輸入', en: 'Digits typed' }
