import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized } from '@/core/i18n/localized'
import { useClose } from '@/shared/router/page'
import { Button } from '@/shared/widgets/Button'
import { DialogContent } from '@/shared/widgets/DialogContent'
import AddPersonIcon from '~icons/ic/round-person-add'
import styles from './meetingDialogs.module.css'
import { meetingTexts } from './meetingTexts'

export type Review = 'approve' | 'decline'

/** Somebody wants to enter the user's meeting. Closes with the answer, or with nothing for later. */
export function JoinRequestDialog({ name }: { name: string | undefined }) {
  useLanguage()
  const close = useClose<Review>()
  const actions = (
    <>
      <Button look="text" onClick={() => close()}>
        {localized(meetingTexts.later)}
      </Button>
      <Button look="text" onClick={() => close('decline')}>
        {localized(texts.decline)}
      </Button>
      <Button className={styles.answer} onClick={() => close('approve')}>
        {localized(texts.approve)}
      </Button>
    </>
  )
  return (
    <DialogContent icon={<AddPersonIcon />} title={localized(texts.heading)} actions={actions}>
      {fill(localized(texts.question), { name: name ?? localized(meetingTexts.member) })}
    </DialogContent>
  )
}

const texts = {
  heading: { zhCN: '入会申请', zhTW: '入會申請', en: 'Join Request' },
  question: {
    zhCN: '{name} 申请加入群会议，是否同意？',
    zhTW: '{name} 申請加入群會議，是否同意？',
    en: '{name} requested to join the group meeting. Approve?',
  },
  decline: { zhCN: '拒绝', zhTW: '拒絕', en: 'Decline' },
  approve: { zhCN: '同意', zhTW: '同意', en: 'Approve' },
}
