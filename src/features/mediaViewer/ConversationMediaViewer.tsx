import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import type { MessageItem } from '@/domain/messages/MessageItem'
import { mediaName } from '@/domain/messages/texts/mediaName'
import styles from './ConversationMediaViewer.module.css'
import { MediaActions } from './MediaActions'
import { MediaPage } from './MediaPage'
import { MessageMedia } from './MessageMedia'
import { mediaWalkProvider } from './walk/mediaWalkProvider'
import { usePreloadedNeighbours } from './walk/usePreloadedNeighbours'
import { WalkBar } from './walk/WalkBar'

/** The pictures and videos of a conversation one by one, beginning with this message. */
export function ConversationMediaViewer({ message }: { message: MessageItem }) {
  useLanguage()
  const provider = mediaWalkProvider({ chatId: message.chatId, messageId: message.id })
  const state = useWatch(provider)
  const walk = useNotifier(provider)
  const index = state.items.findIndex(({ id }) => id === state.shownId)
  const shown = state.items[index]
  usePreloadedNeighbours(state.items, index)
  const step = (direction: -1 | 1) => void walk.step(direction)
  return (
    <MediaPage
      title={shown ? mediaName(shown) : localized(gone)}
      bar={<WalkBar state={state} index={index} onStep={step} />}
      actions={shown && <MediaActions key={shown.id} message={shown} />}
      onStep={step}
    >
      {shown ? (
        <MessageMedia key={shown.id} message={shown} onStep={step} />
      ) : (
        <p className={styles.gone}>{localized(gone)}</p>
      )}
    </MediaPage>
  )
}

const gone = { zhCN: '内容已失效', zhTW: '內容已失效', en: 'Media unavailable' }
