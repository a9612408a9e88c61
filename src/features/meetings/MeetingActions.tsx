import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { endMeeting, joinMeeting } from '@/domain/meetings/meetingActions'
import { isActive, isHost, isJoined } from '@/domain/meetings/OpenMeetingState'
import { Button } from '@/shared/widgets/Button'
import { confirm } from '@/shared/widgets/DialogContent'
import EndIcon from '~icons/ic/round-call-end'
import JoinIcon from '~icons/ic/round-login'
import LeaveIcon from '~icons/ic/round-logout'
import InviteIcon from '~icons/ic/round-person-add-alt-1'
import styles from './MeetingActions.module.css'
import { useMeeting, useMeetingState } from './meetingScope'
import { useExit } from './useExit'
import { useInvite } from './useInvite'

/** What the user can do in a meeting that still runs. */
export function MeetingActions({ chatId }: { chatId: string }) {
  useLanguage()
  const meeting = useMeeting()
  const isRunning = useMeetingState(isActive)
  const isInside = useMeetingState(isJoined)
  const hosts = useMeetingState(isHost)
  const task = useMeetingState((state) => state.task)
  const leave = useExit()
  const invite = useInvite(chatId)
  if (!isRunning) return null

  const end = async () => {
    const title = localized(texts.endTitle)
    const message = localized(texts.endQuestion)
    const agrees = await confirm({ title, message, agree: localized(texts.end), destructive: true })
    if (agrees) await endMeeting(meeting)
  }
  const isBusy = task !== undefined
  return (
    <div className={styles.bar}>
      {!isInside && (
        <Button
          icon={<JoinIcon />}
          disabled={isBusy}
          busy={task === 'joining'}
          onClick={() => void joinMeeting(meeting)}
        >
          {localized(texts.join)}
        </Button>
      )}
      {isInside && (
        <Button
          look="outlined"
          icon={<LeaveIcon />}
          disabled={isBusy}
          busy={task === 'leaving'}
          onClick={() => void leave()}
        >
          {localized(texts.leave)}
        </Button>
      )}
      {hosts && (
        <>
          <Button
            className={styles.tonal}
            icon={<InviteIcon />}
            disabled={isBusy}
            busy={task === 'inviting'}
            onClick={() => void invite()}
          >
            {localized(texts.invite)}
          </Button>
          <Button
            destructive
            icon={<EndIcon />}
            disabled={isBusy}
            busy={task === 'ending'}
            onClick={() => void end()}
          >
            {localized(texts.end)}
          </Button>
        </>
      )}
    </div>
  )
}

const texts = {
  join: { zhCN: '加入', zhTW: '加入', en: 'Join' },
  leave: { zhCN: '离开', zhTW: '離開', en: 'Leave' },
  invite: { zhCN: '邀请', zhTW: '邀請', en: 'Invite' },
  end: { zhCN: '结束', zhTW: '結束', en: 'End' },
  endTitle: { zhCN: '结束会议', zhTW: '結束會議', en: 'End Meeting' },
  endQuestion: {
    zhCN: '确认结束当前会议吗？',
    zhTW: '確認結束目前會議嗎？',
    en: 'End this meeting now?',
  },
} satisfies Record<string, Texts>
