import { useNotifier, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import { compactMeetingTitle } from '@/features/meetings/compactMeetingTitle'
import { useRouter } from '@/shared/router/appRouterProvider'
import JoinIcon from '~icons/ic/round-login'
import VideoIcon from '~icons/ic/round-videocam'
import { useConversation } from '../ConversationScope'
import styles from './ActiveMeetingBanner.module.css'
import { activeMeetingProvider } from './activeMeetingProvider'
import { meetingInvitesProvider } from './meetingInvitesProvider'
import { meetingLocation } from './meetingLocation'

const TITLE_LENGTH = 16

/** Tells members of a group that a meeting is being held, and lets them in. */
export function ActiveMeetingBanner() {
  useLanguage()
  const { chatId, name } = useConversation()
  const router = useRouter()
  const meeting = useWatch(activeMeetingProvider(chatId))
  // Invitations to join are asked as long as this is followed.
  useNotifier(meetingInvitesProvider(chatId))
  if (!meeting) return null

  const { meetingId, title, hostName } = meeting
  const host = hostName.trim() && fill(localized(texts.host), { name: hostName })
  return (
    <section className={styles.banner}>
      <span className={styles.tile}>
        <VideoIcon />
      </span>
      <span className={styles.texts}>
        <span className={styles.title}>
          {compactMeetingTitle(title, TITLE_LENGTH) || localized(texts.untitled)}
        </span>
        <span className={styles.host}>{host || localized(texts.invitation)}</span>
      </span>
      <button
        type="button"
        className={styles.join}
        onClick={() => void router.push(meetingLocation(meetingId, { chatId, name }))}
      >
        <JoinIcon />
        {localized(texts.join)}
      </button>
    </section>
  )
}

const texts = {
  untitled: { zhCN: '群会议进行中', zhTW: '群會議進行中', en: 'Group Meeting in Progress' },
  host: { zhCN: '主持人：{name}', zhTW: '主持人：{name}', en: 'Host: {name}' },
  invitation: { zhCN: '点击可直接进入', zhTW: '點擊可直接進入', en: 'Tap to join directly' },
  join: { zhCN: '进入', zhTW: '進入', en: 'Join' },
} satisfies Record<string, Texts>
