import { localized } from '@/core/i18n/localized'
import { IconButton } from '@/shared/widgets/IconButton'
import PlusIcon from '~icons/ic/round-add'
import MinusIcon from '~icons/ic/round-remove'
import styles from './ZoomButtons.module.css'

const STEP = 1.5

/** For long screenshots, which are too small to read as a whole. Only where there is a mouse. */
export function ZoomButtons({ onZoom }: { onZoom: (factor: number) => void }) {
  return (
    <div className={styles.buttons}>
      <IconButton
        icon={<MinusIcon />}
        label={localized({ zhCN: '缩小', zhTW: '縮小', en: 'Zoom out' })}
        onClick={() => onZoom(1 / STEP)}
      />
      <IconButton
        icon={<PlusIcon />}
        label={localized({ zhCN: '放大', zhTW: '放大', en: 'Zoom in' })}
        onClick={() => onZoom(STEP)}
      />
    </div>
  )
}
