import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { localized } from '@/core/i18n/localized'
import { leaveMeeting } from '@/domain/meetings/meetingActions'
import { isHost } from '@/domain/meetings/OpenMeetingState'
import { confirm } from '@/shared/widgets/DialogContent'
import { useMeeting } from './meetingScope'

/** Asks before the user leaves the meeting; answers whether that has happened. */
export function useExit(): () => Promise<boolean> {
  const meeting = useMeeting()
  return async () => {
    if (meeting.state.task) {
      AppSnackBar.show(localized(texts.busy))
      return false
    }
    const { message, agree } = isHost(meeting.state) ? texts.host : texts.member
    const leaves = await confirm({
      title: localized(texts.title),
      message: localized(message),
      agree: localized(agree),
      cancel: localized(texts.stay),
    })
    return leaves && leaveMeeting(meeting)
  }
}

const texts = {
  busy: {
    zhCN: '正在处理会议请求，请稍候。',
    zhTW: '正在處理會議請求，請稍候。',
    en: 'A meeting request is in progress. Please wait.',
  },
  title: { zhCN: '离开会议？', zhTW: '離開會議？', en: 'Leave meeting?' },
  stay: { zhCN: '留在会议', zhTW: '留在會議', en: 'Stay in meeting' },
  host: {
    message: {
      zhCN: '你是主持人，离开会结束所有人的会议。',
      zhTW: '你是主持人，離開會結束所有人的會議。',
      en: 'As host, leaving ends the meeting for everyone.',
    },
    agree: { zhCN: '结束并离开', zhTW: '結束並離開', en: 'End and leave' },
  },
  member: {
    message: {
      zhCN: '离开后将断开本次会议的音视频。',
      zhTW: '離開後將斷開本次會議的音訊與視訊。',
      en: 'Leaving will disconnect meeting audio and video.',
    },
    agree: { zhCN: '离开会议', zhTW: '離開會議', en: 'Leave meeting' },
  },
}
