import { localized } from '@/core/i18n/localized'
import { Spoken } from '@/shared/widgets/Spoken'
import styles from './PinBoxes.module.css'

export const PIN_LENGTH = 6

/** How many digits are typed, and never which. */
export function PinBoxes({ count, isWrong = false }: { count: number; isWrong?: boolean }) {
  const boxes = Array.from({ length: PIN_LENGTH }, (_, index) => {
    const state = index < count ? 'filled' : index === count ? 'next' : 'empty'
    return <span key={index} className={styles[state]} />
  })
  return (
    <div role="status" className={`${styles.boxes} ${isWrong ? styles.wrong : ''}`}>
      {boxes}
      <Spoken>{`${localized(typed)} ${count}/${PIN_LENGTH}`}</Spoken>
    </div>
  )
}

const typed = { zhCN: '已输入', zhTW: '已輸入', en: 'Digits typed' }
