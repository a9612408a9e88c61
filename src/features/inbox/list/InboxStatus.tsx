import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { text } from '@/core/i18n/text'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import type { ContactItem } from '@/domain/contacts/ContactItem'
import { lazyView } from '@/shared/router/lazyView'
import { Button } from '@/shared/widgets/Button'
import { ErrorState } from '@/shared/widgets/MobileStatusView'
import { ChatListSkeletonItem } from '@/shared/widgets/ShimmerLoading'
import { showSheet } from '@/shared/widgets/showDialog'
import styles from './InboxStatus.module.css'
import { inboxStageProvider } from './inboxStageProvider'
import { useInboxActions } from './useInboxActions'

const NewChatSheet = lazyView(
  async () => (await import('@/features/newChat/NewChatSheet')).NewChatSheet,
)

/** Parts of the screen's height that the sheet takes; it begins with the first. */
const SHEET_HEIGHTS = [0.9, 0.5, 0.95]

/** Stands where the conversations would, when there are none to show. */
export function InboxStatus() {
  const stage = useWatch(inboxStageProvider)
  if (stage === 'loading') return <Skeleton />
  if (stage === 'failed') return <Failure />
  if (stage === 'empty') return <NoChats />
  return null
}

function Skeleton() {
  return (
    <div className={styles.skeleton} aria-busy="true">
      {Array.from({ length: 8 }, (_, index) => (
        <div key={index} className={styles.row}>
          <ChatListSkeletonItem />
        </div>
      ))}
    </div>
  )
}

function Failure() {
  const error = useWatch(chatListProvider, (list) => list.error)
  const list = useNotifier(chatListProvider)
  return (
    <div className={styles.middle}>
      <ErrorState
        message={error ?? ''}
        onRetry={() => void list.loadFromServer({ bypassDebounce: true })}
      />
    </div>
  )
}

function NoChats() {
  useLanguage()
  const { openContact } = useInboxActions()
  const begin = async () => {
    const contact = await showSheet<ContactItem>(<NewChatSheet />, { heights: SHEET_HEIGHTS })
    if (contact) await openContact(contact)
  }
  return (
    <div className={styles.middle}>
      <p className={styles.note}>{text('no_chats')}</p>
      <Button look="text" onClick={begin}>
        {text('start_new_chat')}
      </Button>
    </div>
  )
}
