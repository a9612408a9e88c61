import { localized } from '@/core/i18n/localized'
import { IconButton } from '@/shared/widgets/IconButton'
import { Spinner } from '@/shared/widgets/Spinner'
import PreviousIcon from '~icons/ic/round-chevron-left'
import NextIcon from '~icons/ic/round-chevron-right'
import type { MediaWalkState } from './MediaWalk'
import styles from './WalkBar.module.css'

interface Props {
  state: MediaWalkState
  /** Of the picture that is shown; -1 when it is gone. */
  index: number
  onStep: (direction: -1 | 1) => void
}

/** Where one is among the pictures of the conversation, and the buttons to the next ones. */
export function WalkBar({ state: { items, isStepping, obstacle }, index, onStep }: Props) {
  const place = index < 0 ? '' : `${index + 1} / ${items.length}`
  return (
    <div className={styles.bar}>
      <IconButton
        icon={<PreviousIcon />}
        label={localized({ zhCN: '上一条', zhTW: '上一則', en: 'Previous' })}
        aria-disabled={isStepping}
        onClick={() => onStep(-1)}
      />
      <span className={styles.place} role="status">
        {isStepping ? <Spinner size={16} /> : obstacle ? localized(obstacles[obstacle]) : place}
      </span>
      <IconButton
        icon={<NextIcon />}
        label={localized({ zhCN: '下一条', zhTW: '下一則', en: 'Next' })}
        aria-disabled={isStepping}
        onClick={() => onStep(1)}
      />
    </div>
  )
}

const obstacles = {
  end: { zhCN: '暂无更多图片或视频', zhTW: '暫無更多圖片或影片', en: 'No more media available' },
  failure: { zhCN: '加载失败，请重试', zhTW: '載入失敗，請重試', en: 'Could not load. Retry.' },
}
