import { useEffect, useLayoutEffect, useMemo, useState } from 'react'
import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { useIsOnTop } from '@/shared/router/page'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { Spinner } from '@/shared/widgets/Spinner'
import { Spoken } from '@/shared/widgets/Spoken'
import { Timeline } from '@/shared/widgets/timeline/Timeline'
import { TimelineController } from '@/shared/widgets/timeline/TimelineController'
import { BubbleScope } from '../bubbles/BubbleScope'
import { useConversation } from '../ConversationScope'
import { composerProvider } from '../composer/composerProvider'
import styles from './ConversationTimeline.module.css'
import { LatestMessagesButton } from './LatestMessagesButton'
import { LatestWords } from './LatestWords'
import { MessageRowView } from './MessageRowView'
import { messageRowsProvider } from './messageRowsProvider'
import { NoMessages } from './NoMessages'
import { OlderMessages } from './OlderMessages'
import { timelineProvider } from './timelineProvider'
import { useConversationActions } from './useConversationActions'
import { useConversationLook } from './useConversationLook'

/** The messages of the conversation, and the way back to the newest one. */
export function ConversationTimeline() {
  useLanguage()
  const { chatId, chatType } = useConversation()
  const rows = useWatch(messageRowsProvider({ chatId, chatType }))
  const timeline = useNotifier(timelineProvider(chatId))
  const composer = useNotifier(composerProvider(chatId))
  const look = useConversationLook()
  const actions = useConversationActions()
  const bubbles = useMemo(() => ({ look, actions }), [look, actions])
  const controller = useShownController()
  const isEmpty = rows.length === 0
  const moveByHand = () => timeline.movedByHand()

  // Rows that came in may leave the view short of older ones. It is measured within a frame: between
  // two frames a list that glides would lose its place by the height of what has come in.
  useEffect(() => {
    if (rows.length === 0) return
    const frame = requestAnimationFrame(() => timeline.rowsChanged())
    return () => cancelAnimationFrame(frame)
  }, [timeline, rows])

  return (
    <div className={styles.area}>
      {/* biome-ignore lint/a11y: touching the messages only puts the keyboard away */}
      <div
        className={styles.messages}
        onClick={() => composer.dismissKeyboardAndEmoji()}
        onWheel={moveByHand}
        onTouchMove={(event) => {
          moveByHand()
          closeKeyboard(event)
        }}
      >
        {isEmpty ? (
          <NoMessages />
        ) : (
          <BubbleScope value={bubbles}>
            <Timeline
              rows={rows}
              RowView={MessageRowView}
              controller={controller}
              label={text('message')}
              before={<OlderMessages />}
              onScroll={() => timeline.moved()}
            />
          </BubbleScope>
        )}
      </div>
      {!isEmpty && <WayBack />}
      <Seeking />
      <LatestWords />
    </div>
  )
}

/** The conversation may be open twice, one page above the other: the upper one is moved. */
function useShownController(): TimelineController {
  const { chatId } = useConversation()
  const timeline = useNotifier(timelineProvider(chatId))
  const isOnTop = useIsOnTop()
  const [controller] = useState(() => new TimelineController())
  useLayoutEffect(() => {
    if (isOnTop) timeline.show(controller)
  }, [timeline, controller, isOnTop])
  return controller
}

/** An old message, to which the user is about to be taken, is on its way. */
function Seeking() {
  useLanguage()
  const { chatId } = useConversation()
  const isSeeking = useWatch(timelineProvider(chatId), (state) => state.isSeeking)
  if (!isSeeking) return null
  return (
    <div className={styles.seeking} role="status">
      <Spinner />
      <Spoken>{text('loading')}</Spoken>
    </div>
  )
}

function WayBack() {
  const { chatId } = useConversation()
  const timeline = useNotifier(timelineProvider(chatId))
  const anchor = useWatch(timelineProvider(chatId), (state) => state.anchor)
  const count = useWatch(messageListProvider(chatId), (list) => anchor?.incoming(list) ?? 0)
  if (!anchor) return null
  return (
    <LatestMessagesButton
      count={count}
      label={localized({ zhCN: '回到底部', zhTW: '回到底部', en: 'Jump to latest' })}
      onTap={() => timeline.scrollToNewest()}
    />
  )
}
