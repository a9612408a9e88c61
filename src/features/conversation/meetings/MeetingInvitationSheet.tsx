import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import { compactMeetingTitle } from '@/features/meetings/compactMeetingTitle'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import VideoIcon from '~icons/ic/round-videocam'
import styles from './MeetingInvitationSheet.module.css'

const TITLE_LENGTH = 18

interface Props {
  inviter: string
  title: string
  isVoice: boolean
}

/** Somebody wants the user in a meeting of the open group. Closes with true when the user joins. */
export function MeetingInvitationSheet({ inviter, title, isVoice }: Props) {
  useLanguage()
  const close = useClose<boolean>()
  const kind = localized(isVoice ? texts.voice : texts.video)
  const shownTitle = compactMeetingTitle(title, TITLE_LENGTH)
  return (
    <section className={styles.sheet}>
      <header className={styles.heading}>
        <span className={styles.tile}>
          <VideoIcon />
        </span>
        <h2>{localized(texts.heading)}</h2>
      </header>
      <p className={styles.sentence} data-message="">
        {fill(localized(texts.sentence), { inviter, kind })}
      </p>
      {shownTitle !== '' && (
        <p className={styles.meeting}>{fill(localized(texts.meeting), { title: shownTitle })}</p>
      )}
      <footer className={styles.actions}>
        <Button look="outlined" onClick={() => close(false)}>
          {localized(texts.later)}
        </Button>
        <Button className={styles.join} onClick={() => close(true)}>
          {localized(texts.join)}
        </Button>
      </footer>
    </section>
  )
}

const texts = {
  heading: { zhCN: '群会议邀请', zhTW: '群會議邀請', en: 'Group Meeting Invite' },
  sentence: {
    zhCN: '{inviter} 邀请你加入{kind}',
    zhTW: '{inviter} 邀請你加入{kind}',
    en: '{inviter} invited you to join the {kind}',
  },
  voice: { zhCN: '语音群会议', zhTW: '語音群會議', en: 'voice group meeting' },
  video: { zhCN: '视频群会议', zhTW: '視訊群會議', en: 'video group meeting' },
  meeting: { zhCN: '会议：{title}', zhTW: '會議：{title}', en: 'Meeting: {title}' },
  later: { zhCN: '稍后', zhTW: '稍後', en: 'Later' },
  join: { zhCN: '加入', zhTW: '加入', en: 'Join' },
} satisfies Record<string, Texts>
