import { useWatch } from '@/core/container/react'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { officialChatsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { clampLines } from '@/shared/utils/clampLines'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { OfficialBadge } from '@/shared/widgets/names/OfficialBadge'
import { Spoken } from '@/shared/widgets/Spoken'
import styles from './ChannelProfilePage.module.css'
import { subscriberCountText } from './subscriberCountText'

interface Props {
  channelId: string
  name: string
  avatar: string | undefined
  /** Absent until it is known. */
  memberCount: number | undefined
}

/** Who speaks in the channel, and to how many. */
export function ChannelHeader({ channelId, name, avatar, memberCount }: Props) {
  const isOfficial = useWatch(officialChatsProvider, (official) => official.has(channelId))
  return (
    <section className={styles.header}>
      <AvatarWidget name={name} avatarUrl={avatar} userId={channelId} size={68} />
      <h2 className={styles.name}>
        <span style={clampLines(2)}>{name}</span>
        {isOfficial && <OfficialBadge size={22} />}
      </h2>
      <p className={styles.count}>
        {memberCount === undefined ? text('loading') : subscriberCountText(memberCount)}
        <Spoken> {localized(subscribers)}</Spoken>
      </p>
    </section>
  )
}

const subscribers = { zhCN: '订阅者', zhTW: '訂閱者', en: 'subscribers' }
