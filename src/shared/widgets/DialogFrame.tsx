import { Dialog } from '@base-ui/react/dialog'
import { type ReactNode, Suspense, useState } from 'react'
import { useIsLeaving } from '@/shared/router/page'
import styles from './DialogFrame.module.css'
import { NamedByHeading } from './NamedByHeading'
import { useDismissal } from './useDismissal'

interface Props {
  dismissible: boolean
  wide: boolean
  children: ReactNode
}

/** The content may load its code late: only itself waits, since the frame cannot be drawn twice. */
export function DialogFrame({ dismissible, wide, children }: Props) {
  const dismiss = useDismissal(dismissible)
  const leaving = useIsLeaving()
  const [layer, setLayer] = useState<HTMLElement | null>(null)
  const [dialog, setDialog] = useState<HTMLElement | null>(null)
  return (
    <div ref={setLayer} className={styles.layer}>
      {layer && (
        <Dialog.Root open={!leaving} onOpenChange={dismiss}>
          <Dialog.Portal container={layer}>
            <Dialog.Backdrop className={styles.barrier} />
            <Dialog.Viewport className={styles.viewport}>
              <Dialog.Popup
                ref={setDialog}
                className={wide ? `${styles.box} ${styles.wide}` : styles.box}
              >
                <Suspense fallback={null}>
                  {children}
                  <NamedByHeading dialog={dialog} />
                </Suspense>
              </Dialog.Popup>
            </Dialog.Viewport>
          </Dialog.Portal>
        </Dialog.Root>
      )}
    </div>
  )
}
