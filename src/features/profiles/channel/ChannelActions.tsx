import { useNotifier, useWatch } from '@/core/container/react'
import { text } from '@/core/i18n/text'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { chatListProvider } from '@/domain/chats/chatListProvider'
import { useSearchChat } from '@/features/search/useSearchChat'
import UnmuteIcon from '~icons/ic/round-notifications'
import MuteIcon from '~icons/ic/round-notifications-off'
import SearchIcon from '~icons/ic/round-search'
import { InfoActionButton } from '../parts/InfoActionButton'
import styles from './ChannelProfilePage.module.css'

/** Only a channel of the inbox can be muted. */
export function ChannelActions({ channelId, name }: { channelId: string; name: string }) {
  const chats = useNotifier(chatListProvider)
  const row = useWatch(chatListProvider, (list) => list.allChats.find(({ id }) => id === channelId))
  const searchChat = useSearchChat()
  const isMuted = row?.isMuted ?? false
  const toggleMute = () => {
    GlobalHaptics.medium()
    void chats.toggleMute(channelId)
  }
  return (
    <div className={styles.actions}>
      <InfoActionButton
        icon={isMuted ? <UnmuteIcon /> : <MuteIcon />}
        label={text(isMuted ? 'unmute' : 'mute')}
        destructive={isMuted}
        disabled={!row}
        onTap={toggleMute}
      />
      <InfoActionButton
        icon={<SearchIcon />}
        label={text('search')}
        onTap={() => searchChat({ chatId: channelId, name, type: 'channel' })}
      />
    </div>
  )
}
