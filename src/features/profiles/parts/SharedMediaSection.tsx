import { useWatch } from '@/core/container/react'
import { text } from '@/core/i18n/text'
import type { ChatMediaKind } from '@/domain/chatService/models/ChatMediaCounts'
import { chatMediaCountsProvider } from '@/domain/chats/chatMediaCountsProvider'
import { useNavigator } from '@/shared/router/page'
import { InfoSection } from '@/shared/widgets/conversationForm/InfoSection'
import { SharedMediaPage } from '../SharedMediaPage'
import { sharedKinds } from '../sharedMedia/sharedKinds'
import { CountTrailing } from './CountTrailing'
import { InfoCell } from './InfoCell'

interface Props {
  chatId: string
  /** As in `InfoSection`. */
  inset?: boolean
  /** As in `InfoCell`. */
  tile?: boolean
}

/** How much a conversation has shared of each kind, and the way to all of it. */
export function SharedMediaSection({ chatId, inset, tile }: Props) {
  const navigator = useNavigator()
  const { status, value: counts } = useWatch(chatMediaCountsProvider(chatId))
  const unknown = status === 'loading' ? undefined : ''
  const kinds = Object.entries(sharedKinds) as [ChatMediaKind, (typeof sharedKinds)['media']][]
  return (
    <InfoSection inset={inset}>
      {kinds.map(([kind, { title, Icon }]) => (
        <InfoCell
          key={kind}
          icon={<Icon />}
          iconColor="var(--form-accent)"
          tile={tile}
          title={text(title)}
          trailing={<CountTrailing count={counts?.[kind] ?? unknown} />}
          onTap={() => void navigator.push(<SharedMediaPage list={{ chatId, kind }} />)}
        />
      ))}
    </InfoSection>
  )
}
