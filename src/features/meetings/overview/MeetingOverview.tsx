import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { renameMeeting } from '@/domain/meetings/meetingActions'
import { isHost } from '@/domain/meetings/OpenMeetingState'
import { showConversationTextEditor } from '@/shared/widgets/conversationForm/showConversationTextEditor'
import EditIcon from '~icons/ic/round-edit'
import GroupsIcon from '~icons/ic/round-groups'
import MicrophoneIcon from '~icons/ic/round-mic'
import CameraIcon from '~icons/ic/round-videocam'
import { compactMeetingTitle } from '../compactMeetingTitle'
import { useMeeting, useMeetingState } from '../meetingScope'
import { Pill } from '../Pill'
import { meetingStatus, pageTexts } from '../pageTexts'
import styles from './MeetingOverview.module.css'

const TITLE_LENGTH = 18
const LONGEST_TITLE = 40

/** What the meeting is called, of which kind it is, and how it stands. */
export function MeetingOverview() {
  useLanguage()
  const meeting = useMeeting()
  const detail = useMeetingState((state) => state.detail)
  const line = useMeetingState(({ media }) => media.line)
  const others = useMeetingState(({ media }) => media.others.length)
  const hosts = useMeetingState(isHost)
  const isBusy = useMeetingState(({ task }) => task !== undefined)
  if (!detail) return null

  const rename = async () => {
    const title = await showConversationTextEditor({
      title: localized(texts.editTitle),
      hint: localized(texts.titleHint),
      initialValue: detail.title,
      maxLength: LONGEST_TITLE,
      cancelLabel: text('cancel'),
      confirmLabel: text('save'),
    })
    if (title && title !== detail.title.trim()) await renameMeeting(meeting, title)
  }
  const isVoice = detail.meetingType === 'voice'
  const facts: [Texts, string | number][] = [
    [texts.status, localized(meetingStatus(detail.status))],
    [texts.members, `${detail.participants.length}/${detail.maxParticipants}`],
    [texts.media, localized(pageTexts[line])],
  ]
  if (others > 0) facts.push([texts.others, others])
  if (detail.endReason) facts.push([texts.reason, detail.endReason])
  return (
    <section className={styles.card}>
      <header className={styles.heading}>
        <GroupsIcon className={styles.icon} />
        <h2 className={styles.title}>
          {compactMeetingTitle(detail.title, TITLE_LENGTH) || localized(pageTexts.untitled)}
        </h2>
        {hosts && (
          <button
            type="button"
            className={styles.rename}
            disabled={isBusy}
            onClick={() => void rename()}
          >
            <EditIcon />
            {localized(texts.rename)}
          </button>
        )}
        <Pill look="glass" icon={isVoice ? <MicrophoneIcon /> : <CameraIcon />}>
          {localized(isVoice ? texts.voice : texts.video)}
        </Pill>
      </header>
      <dl className={styles.facts}>
        {facts.map(([label, value]) => (
          <div key={label.en} className={styles.fact}>
            <dt>{localized(label)}：</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
    </section>
  )
}

const texts = {
  voice: { zhCN: '语音', zhTW: '語音', en: 'Voice' },
  video: { zhCN: '视频', zhTW: '視訊', en: 'Video' },
  status: { zhCN: '状态', zhTW: '狀態', en: 'Status' },
  members: { zhCN: '成员', zhTW: '成員', en: 'Members' },
  media: { zhCN: 'RTC', zhTW: 'RTC', en: 'RTC' },
  others: { zhCN: '远端', zhTW: '遠端', en: 'Remote' },
  reason: { zhCN: '原因', zhTW: '原因', en: 'Reason' },
  rename: { zhCN: '改名', zhTW: '改名', en: 'Rename' },
  editTitle: { zhCN: '编辑会议名称', zhTW: '編輯會議名稱', en: 'Edit Meeting Title' },
  titleHint: { zhCN: '请输入会议名称', zhTW: '請輸入會議名稱', en: 'Enter a meeting title' },
} satisfies Record<string, Texts>
