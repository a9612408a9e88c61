import { Dialog } from '@base-ui/react/dialog'
import { type ReactNode, useState } from 'react'
import { useClose, useIsLeaving } from '../../core/router/page'
import styles from './DialogFrame.module.css'

export function DialogFrame({
  dismissible,
  children,
}: {
  dismissible: boolean
  children: ReactNode
}) {
  const close = useClose()
  const leaving = useIsLeaving()
  const [layer, setLayer] = useState<HTMLElement | null>(null)
  return (
    <div ref={setLayer} className={styles.layer}>
      {layer && (
        <Dialog.Root open={!leaving} onOpenChange={(open) => !open && dismissible && close()}>
          <Dialog.Portal container={layer}>
            <Dialog.Backdrop className={styles.barrier} />
            <Dialog.Viewport className={styles.viewport}>
              <Dialog.Popup className={styles.box}>{children}</Dialog.Popup>
            </Dialog.Viewport>
          </Dialog.Portal>
        </Dialog.Root>
      )}
    </div>
  )
}
