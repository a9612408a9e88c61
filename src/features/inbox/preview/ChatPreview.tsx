import { Dialog } from '@base-ui/react/dialog'
import { useState } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import type { ChatItem } from '@/domain/chats/ChatItem'
import { useClose, useIsLeaving } from '@/shared/router/page'
import type { SwipeAction } from '../row/SwipeAction'
import styles from './ChatPreview.module.css'
import { PreviewCard } from './PreviewCard'
import { PreviewMenu } from './PreviewMenu'

/** A small picture of the conversation over the blurred inbox, and what can be done with it. */
export function ChatPreview({ chat }: { chat: ChatItem }) {
  useLanguage()
  const close = useClose<SwipeAction | 'open'>()
  const leaving = useIsLeaving()
  const [layer, setLayer] = useState<HTMLElement | null>(null)
  return (
    <div ref={setLayer} className={styles.layer}>
      {layer && (
        <Dialog.Root open={!leaving} onOpenChange={(open) => !open && close()}>
          <Dialog.Portal container={layer}>
            <Dialog.Backdrop className={styles.backdrop} />
            <Dialog.Viewport className={styles.viewport}>
              <Dialog.Popup className={styles.popup} aria-label={chat.name}>
                <PreviewCard chat={chat} onOpen={() => close('open')} />
                <PreviewMenu chat={chat} onChoose={close} />
              </Dialog.Popup>
            </Dialog.Viewport>
          </Dialog.Portal>
        </Dialog.Root>
      )}
    </div>
  )
}
