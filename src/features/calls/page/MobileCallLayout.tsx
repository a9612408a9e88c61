import { type ReactNode, useId } from 'react'
import { usePageHeading } from '@/shared/router/usePageHeading'
import { useMeasured } from '@/shared/utils/useMeasured'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { ColoredNameWidget } from '@/shared/widgets/names/ColoredNameWidget'
import { Spoken } from '@/shared/widgets/Spoken'
import styles from './MobileCallLayout.module.css'

interface Props {
  /** The other person. */
  name: string
  avatarUrl: string | undefined
  avatarSeed: string
  status: ReactNode
  /** The buttons at the bottom. */
  actions: ReactNode
  /** False while the other person can be seen. */
  showIdentity?: boolean
}

/** What stands on the page of a call: with whom, how it goes, and what can be done. */
export function MobileCallLayout(props: Props) {
  const { name, avatarUrl, avatarSeed, status, actions, showIdentity = true } = props
  const [layout, avatarSize] = useMeasured(avatarSizeIn)
  const heading = usePageHeading()
  const statusId = useId()
  return (
    <div ref={layout} className={styles.layout}>
      <div className={styles.stage}>
        <div className={showIdentity ? styles.content : styles.statusAlone}>
          <div className={styles.identity}>
            {showIdentity && (
              <AvatarWidget
                name={name}
                avatarUrl={avatarUrl ?? null}
                userId={avatarSeed}
                size={avatarSize}
                borderRadius={avatarSize * 0.075}
              />
            )}
            <h1 ref={heading} tabIndex={-1} aria-describedby={statusId}>
              {showIdentity ? (
                <ColoredNameWidget text={name} maxLines={2} />
              ) : (
                <Spoken>{name}</Spoken>
              )}
            </h1>
          </div>
          <div id={statusId} className={styles.status}>
            {status}
          </div>
        </div>
      </div>
      <div className={styles.actions}>{actions}</div>
    </div>
  )
}

function avatarSizeIn({ offsetWidth: width, offsetHeight: height }: HTMLElement): number {
  return Math.min(Math.max(width * 0.282, 76), height < 540 ? 88 : 114)
}
