import { Popover } from '@base-ui/react/popover'
import { useState } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { ChatRole } from '@/domain/chatService/models/ChatRole'
import { chatDetailProvider } from '@/domain/chats/chatDetailProvider'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { hapticTick } from '@/platform/haptics'
import { useBackGuard } from '@/shared/router/page'
import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import { useConversation } from '../ConversationScope'
import type { MessageAction } from './MessageAction'
import styles from './MessageMenu.module.css'
import { messageActions } from './messageActions'
import { messageMenuProvider } from './messageMenuProvider'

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
  const [confirming, setConfirming] = useState<MessageAction>()
  const [actions] = useState(() => {
    const chat = container.read(chatDetailProvider(chatId)).value
    const settings = container.read(systemSettingsProvider).value
    const rights = {
      isModerator: chat?.type === 'group' && chat.myRole >= ChatRole.admin,
      recallMinutes: settings?.revokeMessageMinutes ?? 2,
      now: Date.now(),
    }
    return Object.entries<MessageAction>(messageActions).filter(([, action]) =>
      action.isOffered(message, rights),
    )
  })
  const choose = (action: MessageAction) => {
    if (action.confirm && confirming !== action) return setConfirming(action)
    hapticTick('selection')
    menu.close()
    void action.run(message, { chatId, container })
  }
  return actions.map(([name, action]) => (
    <button
      key={name}
      type="button"
      className={confirming === action ? styles.confirm : styles.entry}
      onMouseDown={keepKeyboard}
      onClick={() => choose(action)}
    >
      {action.icon}
      {confirming === action ? action.confirm?.() : action.label()}
    </button>
  ))
}
