import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'
import GroupsIcon from '~icons/ic/round-groups'
import styles from './meetingDialogs.module.css'
import { meetingTexts } from './meetingTexts'

interface Props {
  inviter: string | undefined
  /** The meeting's own title, perhaps empty. */
  title: string
  isVoice: boolean
}

/** Closes with true when the user joins. */
export function MeetingInvitationDialog({ inviter, title, isVoice }: Props) {
  useLanguage()
  const close = useClose<boolean>()
  const sentence = title.trim() === '' ? texts.invitation : texts.titledInvitation
  const actions = (
    <>
      <Button look="text" onClick={() => close(false)}>
        {localized(meetingTexts.later)}
      </Button>
      <Button className={styles.answer} onClick={() => close(true)}>
        {localized(texts.join)}
      </Button>
    </>
  )
  return (
    <DialogContent icon={<GroupsIcon />} title={localized(texts.heading)} actions={actions}>
      {fill(localized(sentence), {
        inviter: inviter ?? localized(meetingTexts.member),
        kind: localized(isVoice ? texts.voice : texts.video),
        title,
      })}
    </DialogContent>
  )
}

const texts = {
  heading: { zhCN: '群会议邀请', zhTW: '群會議邀請', en: 'Group Meeting Invitation' },
  invitation: {
    zhCN: '{inviter} 邀请你加入{kind}',
    zhTW: '{inviter} 邀請你加入{kind}',
    en: '{inviter} invited you to join {kind}',
  },
  titledInvitation: {
    zhCN: '{inviter} 邀请你加入{kind}：{title}',
    zhTW: '{inviter} 邀請你加入{kind}：{title}',
    en: '{inviter} invited you to join {kind}: {title}',
  },
  voice: { zhCN: '语音群会议', zhTW: '語音群會議', en: 'Voice Group Meeting' },
  video: { zhCN: '视频群会议', zhTW: '視頻群會議', en: 'Video Group Meeting' },
  join: { zhCN: '加入', zhTW: '加入', en: 'Join' },
}
