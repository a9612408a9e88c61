import { useWatch } from '@/core/container/react'
import { text } from '@/core/i18n/text'
import type { ChatMediaKind } from '@/domain/chatService/models/ChatMediaCounts'
import { chatMediaCountsProvider } from '@/domain/chats/chatMediaCountsProvider'
import { useNavigator } from '@/shared/router/page'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { SharedMediaPage } from '../SharedMediaPage'
import { sharedKinds } from '../sharedMedia/sharedKinds'

interface Props {
  chatId: string
  /** As in `PreferenceGroup`. */
  inset?: boolean
}

/** How much a conversation has shared of each kind, and the way to all of it. */
export function SharedMediaSection({ chatId, inset }: Props) {
  const navigator = useNavigator()
  const { status, value: counts } = useWatch(chatMediaCountsProvider(chatId))
  const unknown = status === 'loading' ? '…' : ''
  const kinds = Object.entries(sharedKinds) as [ChatMediaKind, (typeof sharedKinds)['media']][]
  return (
    <PreferenceGroup inset={inset}>
      {kinds.map(([kind, { title, Icon }]) => (
        <PreferenceRow
          key={kind}
          icon={<Icon />}
          title={text(title)}
          value={String(counts?.[kind] ?? unknown)}
          onTap={() => void navigator.push(<SharedMediaPage list={{ chatId, kind }} />)}
        />
      ))}
    </PreferenceGroup>
  )
}
