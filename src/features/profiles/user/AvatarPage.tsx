import type { CSSProperties } from 'react'
import { text } from '@/core/i18n/text'
import { MediaPage } from '@/features/mediaViewer/MediaPage'
import { useClose, useIsLeaving } from '@/shared/router/page'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import styles from './AvatarPage.module.css'

const SHARE_OF_SCREEN = 0.74
const LARGEST = 360
const SMALLEST = 48

interface Props {
  name: string
  avatar: string | undefined
  userId: string
  /** Where the small picture stands, from which this one grows. */
  from: DOMRect
}

/** Somebody's picture on black. */
export function AvatarPage({ name, avatar, userId, from }: Props) {
  const close = useClose()
  const isLeaving = useIsLeaving()
  const { innerWidth: width, innerHeight: height } = window
  const wanted = Math.min(width, height) * SHARE_OF_SCREEN
  const size = Math.min(LARGEST, Math.max(SMALLEST, wanted))
  const way: CSSProperties & Record<`--${string}`, string> = {
    '--x': `${from.x + from.width / 2 - width / 2}px`,
    '--y': `${from.y + from.height / 2 - height / 2}px`,
    '--scale': `${from.width / size}`,
  }
  return (
    <MediaPage title={`${text('avatar')}, ${name}`}>
      <div className={styles.stage}>
        <button
          type="button"
          className={isLeaving ? styles.leaving : styles.picture}
          style={way}
          aria-label={text('close')}
          onClick={() => close()}
        >
          <AvatarWidget name={name} avatarUrl={avatar} userId={userId} size={size} />
        </button>
      </div>
    </MediaPage>
  )
}
