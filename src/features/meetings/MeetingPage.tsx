import { useEffect } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { isTakingPart } from '@/domain/meetings/OpenMeetingState'
import { useRouter } from '@/shared/router/appRouterProvider'
import { useBackGuard, useClose } from '@/shared/router/page'
import { IconButton } from '@/shared/widgets/IconButton'
import { EmptyState, ErrorState, LoadingState } from '@/shared/widgets/MobileStatusView'
import { Page } from '@/shared/widgets/Page'
import InfoIcon from '~icons/ic/outline-info'
import ArrowBack from '~icons/ic/round-arrow-back-ios-new'
import RefreshIcon from '~icons/ic/round-refresh'
import { MeetingActions } from './MeetingActions'
import styles from './MeetingPage.module.css'
import { MediaPanel } from './media/MediaPanel'
import { MeetingScope, useMeeting, useMeetingState } from './meetingScope'
import { MeetingOverview } from './overview/MeetingOverview'
import { Pill } from './Pill'
import { meetingStatus, pageTexts } from './pageTexts'
import { ParticipantsPanel } from './participants/ParticipantsPanel'
import { useExit } from './useExit'

interface Props {
  meetingId: string
  /** The group that holds it, as far as the opener knows. */
  chatId?: string
  chatName?: string
}

/** One meeting: who is there, what they say and show, and what one can do in it. */
export function MeetingPage({ meetingId, chatId = '', chatName = '' }: Props) {
  return (
    <MeetingScope value={meetingId}>
      <MeetingFrame chatId={chatId} chatName={chatName} />
    </MeetingScope>
  )
}

function MeetingFrame({ chatId, chatName }: Required<Omit<Props, 'meetingId'>>) {
  useLanguage()
  const meeting = useMeeting()
  const title = useMeetingState(({ detail }) => detail?.title)
  const status = useMeetingState(({ detail }) => detail?.status)
  const isLoading = useMeetingState((state) => state.isLoading)
  const isOver = useMeetingState((state) => state.isOver)
  const router = useRouter()
  const close = useClose()
  const askToLeave = useExit()

  useBackGuard(() => {
    const stays = isTakingPart(meeting.state)
    if (stays) void askToLeave().then((hasLeft) => hasLeft && close())
    return stays
  })
  useEffect(() => {
    if (isOver) close()
  }, [isOver, close])

  return (
    <div className={styles.frame}>
      <Page
        title={title || chatName || localized(pageTexts.untitled)}
        leading={
          <IconButton icon={<ArrowBack />} label={text('back')} onClick={() => router.back()} />
        }
        actions={
          <>
            {status && <Pill icon={<InfoIcon />}>{localized(meetingStatus(status))}</Pill>}
            <IconButton
              icon={<RefreshIcon />}
              label={localized(refresh)}
              title={localized(refresh)}
              disabled={isLoading}
              onClick={() => void meeting.load()}
            />
          </>
        }
        onRefresh={() => meeting.refresh()}
      >
        <Content chatId={chatId} />
      </Page>
    </div>
  )
}

function Content({ chatId }: { chatId: string }) {
  const meeting = useMeeting()
  const isLoading = useMeetingState((state) => state.isLoading)
  const error = useMeetingState((state) => state.error)
  const isKnown = useMeetingState(({ detail }) => detail !== undefined)
  if (isLoading) return <LoadingState />
  if (error) return <ErrorState message={error} onRetry={() => void meeting.load()} />
  if (!isKnown) return <EmptyState title={localized(missing)} />
  return (
    <div className={styles.parts}>
      <MeetingOverview />
      <MeetingActions chatId={chatId} />
      <MediaPanel />
      <ParticipantsPanel />
    </div>
  )
}

const refresh = { zhCN: '刷新', zhTW: '重新整理', en: 'Refresh' }
const missing = { zhCN: '会议不存在', zhTW: '會議不存在', en: 'Meeting not found' }
