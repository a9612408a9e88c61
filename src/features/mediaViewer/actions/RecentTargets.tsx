import type { ChatItem } from '@/domain/chats/ChatItem'
import { forwardChatName } from '@/features/forwarding/forwardChatName'
import type { ForwardQuestion } from '@/features/forwarding/pickForwardTarget'
import { useForwardChoice } from '@/features/forwarding/useForwardChoice'
import { useForwardTargets } from '@/features/forwarding/useForwardTargets'
import { useClose } from '@/shared/router/page'
import { ChatAvatar } from '@/shared/widgets/chats/ChatAvatar'
import styles from './RecentTargets.module.css'

interface Props {
  question: ForwardQuestion
  onChoose: (target: ChatItem) => void
}

const MOST = 8

/** The conversations that were written in last, for a single tap. */
export function RecentTargets({ question, onChoose }: Props) {
  const close = useClose()
  const targets = useForwardTargets(question).slice(0, MOST)
  const { checkedId, choose } = useForwardChoice(question, (target) => {
    close()
    if (target) onChoose(target)
  })
  if (targets.length === 0) return null
  return (
    <div className={styles.strip}>
      {targets.map((chat) => (
        <button
          key={chat.id}
          type="button"
          className={styles.target}
          aria-busy={chat.id === checkedId}
          onClick={() => void choose(chat)}
        >
          <ChatAvatar chat={chat} />
          <span className={styles.name}>{forwardChatName(chat)}</span>
        </button>
      ))}
    </div>
  )
}
