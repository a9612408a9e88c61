import { Dialog } from '@base-ui/react/dialog'
import { useCallback, useState } from 'react'
import { useContainer, useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { ReactionPicker } from '@/features/stickers/ReactionPicker'
import { useBackGuard } from '@/shared/router/page'
import { keepKeyboard } from '@/shared/utils/keepKeyboard'
import { useConversation } from '../ConversationScope'
import { ActionGrid } from './ActionGrid'
import type { MessageAction, MessagePlace } from './MessageAction'
import styles from './MessageMenu.module.css'
import { messageActions } from './messageActions'
import { messageMenuProvider, type OpenMenu } from './messageMenuProvider'
import { isOnServer } from './messageRules'
import { placeMenu } from './placeMenu'
import { QuickReactions } from './QuickReactions'
import { readRights } from './readRights'
import { toggleReaction } from './toggleReaction'

/** What a long press on a message offers. The keyboard on the screen stays as it is meanwhile. */
export function MessageMenu() {
  const { chatId } = useConversation()
  const menu = useNotifier(messageMenuProvider(chatId))
  const open = useWatch(messageMenuProvider(chatId))
  const [area, setArea] = useState<DOMRect>()
  const measure = useCallback((element: HTMLElement | null) => {
    if (!element) return undefined
    const update = () => setArea(element.getBoundingClientRect())
    // The keyboard may come or go while the menu is open.
    const sizes = new ResizeObserver(update)
    sizes.observe(element)
    update()
    return () => sizes.disconnect()
  }, [])
  useBackGuard(() => {
    menu.close()
    return open !== undefined
  })
  if (!open) return null
  return (
    <Dialog.Root open modal={open.focused ? 'trap-focus' : false} onOpenChange={() => menu.close()}>
      <Dialog.Portal>
        <Dialog.Backdrop className={styles.backdrop} onMouseDown={keepKeyboard} />
        <div ref={measure} className={styles.area}>
          {area && <OpenMenuView open={open} area={area} />}
        </div>
      </Dialog.Portal>
    </Dialog.Root>
  )
}

function OpenMenuView({ open, area }: { open: OpenMenu; area: DOMRect }) {
  useLanguage()
  const { message, at, focused } = open
  const conversation = useConversation()
  const { chatId, name } = conversation
  const container = useContainer()
  const menu = useNotifier(messageMenuProvider(chatId))
  const [showsEmojis, setShowsEmojis] = useState(false)
  const [actions] = useState(() => {
    const rights = readRights(container, conversation)
    const all: readonly MessageAction[] = Object.values(messageActions)
    return all.filter((action) => action.isOffered(message, rights))
  })

  const place: MessagePlace = { chatId, name, container }
  const close = () => {
    GlobalHaptics.selection()
    menu.close()
  }
  const act = (action: MessageAction) => {
    close()
    void action.run(message, place)
  }
  const react = (emoji: string) => {
    close()
    void toggleReaction(message, emoji, place)
  }
  const toggleEmojis = () => {
    GlobalHaptics.selection()
    setShowsEmojis(!showsEmojis)
  }

  const finger = { x: at.x - area.x, y: at.y - area.y }
  const hasReactions = isOnServer(message)
  const count = showsEmojis ? undefined : actions.length
  const { box, pointer, ...grid } = placeMenu(area, finger, { count, hasReactions })
  return (
    <>
      {pointer && <div className={styles.pointer} style={pointer} />}
      <Dialog.Popup
        className={styles.menu}
        style={box}
        aria-label={localized(menuName)}
        initialFocus={focused !== undefined || area.height < LOW}
        finalFocus={false}
        onMouseDown={keepKeyboard}
      >
        {hasReactions && (
          <QuickReactions onReact={react} showsMore={showsEmojis} onToggleMore={toggleEmojis} />
        )}
        {showsEmojis ? (
          <div className={styles.emojis} style={{ height: grid.bodyHeight }}>
            <ReactionPicker onPick={react} />
          </div>
        ) : (
          <ActionGrid
            actions={actions}
            columns={grid.columns}
            rowHeight={grid.rowHeight}
            onChoose={act}
          />
        )}
      </Dialog.Popup>
    </>
  )
}

/** Pixels. With so little room the menu takes the focus, so that the keyboard gives way to it. */
const LOW = 200

const menuName = { zhCN: '消息操作', zhTW: '訊息操作', en: 'Message actions' }
