import { localized } from '@/core/i18n/localized'
import type { ChatItem } from '@/domain/chats/ChatItem'
import DeleteIcon from '~icons/ic/outline-delete'
import UnmuteIcon from '~icons/ic/outline-notifications-active'
import MuteIcon from '~icons/ic/outline-notifications-off'
import UnpinIcon from '~icons/ic/outline-push-pin'
import DeleteForeverIcon from '~icons/ic/round-delete-forever'
import ReadIcon from '~icons/ic/round-done-all'
import PinIcon from '~icons/ic/round-push-pin'
import { chatActionTexts } from './chatActionTexts'
import type { SwipeAction } from './SwipeAction'
import styles from './SwipeActions.module.css'

interface Props {
  chat: ChatItem
  /** The conversation is deleted with the next tap. */
  isConfirming: boolean
  onAction: (action: SwipeAction) => void
  onDelete: () => void
}

/** The buttons that lie under a row. */
export function SwipeActions({ chat, isConfirming, onAction, onDelete }: Props) {
  const deletion = localized(chatActionTexts.delete)
  if (isConfirming) {
    return (
      <button type="button" className={styles.confirm} onClick={() => onAction('delete')}>
        <DeleteForeverIcon />
        {deletion}
      </button>
    )
  }
  const { isMuted, isPinned, unreadCount } = chat
  return (
    <>
      <button type="button" className={styles.read} onClick={() => onAction('read')}>
        <ReadIcon />
        {localized(unreadCount > 0 ? read : unread)}
      </button>
      <button type="button" className={styles.mute} onClick={() => onAction('mute')}>
        {isMuted ? <UnmuteIcon /> : <MuteIcon />}
        {localized(isMuted ? chatActionTexts.unmute : chatActionTexts.mute)}
      </button>
      <button type="button" className={styles.pin} onClick={() => onAction('pin')}>
        {isPinned ? <UnpinIcon /> : <PinIcon />}
        {localized(isPinned ? chatActionTexts.unpin : chatActionTexts.pin)}
      </button>
      <button type="button" className={styles.delete} onClick={onDelete}>
        <DeleteIcon />
        {deletion}
      </button>
    </>
  )
}

const read = { zhCN: '已读', zhTW: '已讀', en: 'Read' }
const unread = { zhCN: '未读', zhTW: '未讀', en: 'Unread' }
