import { Popover } from '@base-ui/react/popover'
import { type ReactNode, useState } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { hapticTick } from '@/platform/haptics'
import { useBackGuard } from '@/shared/router/page'
import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import CopyIcon from '~icons/ic/outline-content-copy'
import DeleteIcon from '~icons/ic/outline-delete'
import EditIcon from '~icons/ic/outline-edit'
import ReplyIcon from '~icons/ic/outline-reply'
import RecallIcon from '~icons/ic/outline-undo'
import { useConversation } from '../ConversationScope'
import styles from './MessageMenu.module.css'
import { messageMenuProvider } from './messageMenuProvider'
import { type MessageAction, offeredActions } from './offeredActions'
import { useMessageCommands } from './useMessageCommands'

/** What a long press on a message offers. The keyboard stays as it is meanwhile. */
export function MessageMenu() {
  const { chatId } = useConversation()
  const menu = useNotifier(messageMenuProvider(chatId))
  const open = useWatch(messageMenuProvider(chatId))
  useBackGuard(() => {
    menu.close()
    return open !== undefined
  })
  if (!open) return null
  const { message, at } = open
  const anchor = { getBoundingClientRect: () => new DOMRect(at.x, at.y, 0, 0) }
  return (
    <Popover.Root open onOpenChange={() => menu.close()}>
      <Popover.Portal>
        <Popover.Backdrop className={styles.backdrop} onMouseDown={keepKeyboard} />
        <Popover.Positioner
          className={styles.place}
          anchor={anchor}
          side="top"
          sideOffset={12}
          collisionPadding={8}
        >
          <Popover.Popup className={styles.menu} initialFocus={false} finalFocus={false}>
            <Entries message={message} />
          </Popover.Popup>
        </Popover.Positioner>
      </Popover.Portal>
    </Popover.Root>
  )
}

function Entries({ message }: { message: MessageItem }) {
  useLanguage()
  const { chatId } = useConversation()
  const container = useContainer()
  const menu = useNotifier(messageMenuProvider(chatId))
  const commands = useMessageCommands()
  const [isConfirming, setConfirming] = useState(false)
  const [actions] = useState(() => {
    const chat = container.read(chatDetailProvider(chatId)).value
    const settings = container.read(systemSettingsProvider).value
    return offeredActions(message, {
      isModerator: chat?.type === 'group' && chat.myRole >= ChatRole.admin,
      recallMinutes: settings?.revokeMessageMinutes ?? 2,
      now: Date.now(),
    })
  })
  const choose = (action: MessageAction) => {
    // Deleting takes a second tap.
    if (action === 'delete' && !isConfirming) return setConfirming(true)
    hapticTick('selection')
    menu.close()
    void commands[action](message)
  }
  return actions.map((action) => (
    <button
      key={action}
      type="button"
      className={action === 'delete' && isConfirming ? styles.confirm : styles.entry}
      onMouseDown={keepKeyboard}
      onClick={() => choose(action)}
    >
      {icons[action]}
      {action === 'delete' && isConfirming ? localized(confirmDelete) : label(action)}
    </button>
  ))
}

const icons: Record<MessageAction, ReactNode> = {
  copy: <CopyIcon />,
  reply: <ReplyIcon />,
  edit: <EditIcon />,
  recall: <RecallIcon />,
  delete: <DeleteIcon />,
}

function label(action: MessageAction): string {
  if (action === 'reply') return localized(quote)
  return text(action === 'recall' ? 'revoke' : action)
}

const quote = { zhCN: '引用', zhTW: '引用', en: 'Reply' }
const confirmDelete = { zhCN: '确认删除', zhTW: '確認刪除', en: 'Confirm' }
