import { Drawer } from '@base-ui/react/drawer'
import { type ReactNode, Suspense, useState } from 'react'
import { useClose, useIsLeaving } from '../../core/router/page'
import styles from './SheetFrame.module.css'

interface Props {
  dismissible: boolean
  bare: boolean
  children: ReactNode
}

export function SheetFrame({ dismissible, bare, children }: Props) {
  const close = useClose()
  const leaving = useIsLeaving()
  const [layer, setLayer] = useState<HTMLElement | null>(null)
  return (
    <div ref={setLayer} className={styles.layer}>
      {layer && (
        <Drawer.Root open={!leaving} onOpenChange={(open) => !open && dismissible && close()}>
          <Drawer.Portal container={layer}>
            <Drawer.Backdrop className={styles.barrier} />
            <Drawer.Viewport className={styles.viewport}>
              <Drawer.Popup className={bare ? styles.sheet : `${styles.sheet} ${styles.surface}`}>
                {!bare && <div className={styles.handle} />}
                <Drawer.Content className={styles.content}>
                  <Suspense fallback={null}>{children}</Suspense>
                </Drawer.Content>
              </Drawer.Popup>
            </Drawer.Viewport>
          </Drawer.Portal>
        </Drawer.Root>
      )}
    </div>
  )
}
