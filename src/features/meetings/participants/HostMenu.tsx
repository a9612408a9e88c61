import { useLanguage } from '@/core/i18n/languageProvider'
import { fill, localized, type Texts } from '@/core/i18n/localized'
import type { MeetingParticipant } from '@/domain/meetings/MeetingParticipant'
import { muteMember, transferHost } from '@/domain/meetings/meetingActions'
import { confirm } from '@/shared/widgets/DialogContent'
import { IconButton } from '@/shared/widgets/IconButton'
import { Menu, type MenuEntry } from '@/shared/widgets/Menu'
import MicrophoneIcon from '~icons/ic/round-mic'
import MutedIcon from '~icons/ic/round-mic-off'
import MoreIcon from '~icons/ic/round-more-vert'
import HostIcon from '~icons/ic/round-shield'
import CameraIcon from '~icons/ic/round-videocam'
import CameraOffIcon from '~icons/ic/round-videocam-off'
import { useMeeting, useMeetingState } from '../meetingScope'

interface Props {
  person: MeetingParticipant
  name: string
}

/** What the host can do to one other person. */
export function HostMenu({ person, name }: Props) {
  useLanguage()
  const meeting = useMeeting()
  const isVideo = useMeetingState(({ detail }) => detail?.meetingType === 'video')
  const { mutedAudio, mutedVideo, role, status } = person

  const handOver = async () => {
    const title = localized(texts.transfer)
    const message = fill(localized(texts.question), { name })
    if ((await confirm({ title, message })) && meeting.mounted) await transferHost(meeting, person)
  }
  const entries: MenuEntry[] = [
    {
      label: localized(mutedAudio ? texts.unmute : texts.mute),
      icon: mutedAudio ? <MicrophoneIcon /> : <MutedIcon />,
      onSelect: () => void muteMember(meeting, person, { mutedAudio: !mutedAudio }),
    },
  ]
  if (isVideo) {
    entries.push({
      label: localized(mutedVideo ? texts.show : texts.hide),
      icon: mutedVideo ? <CameraIcon /> : <CameraOffIcon />,
      onSelect: () => void muteMember(meeting, person, { mutedVideo: !mutedVideo }),
    })
  }
  if (role !== 'host' && status === 'joined') {
    const label = localized(texts.transfer)
    entries.push({ label, icon: <HostIcon />, onSelect: () => void handOver() })
  }
  const label = fill(localized(texts.more), { name })
  return <Menu trigger={<IconButton icon={<MoreIcon />} label={label} />} entries={entries} />
}

const texts = {
  more: { zhCN: '管理{name}', zhTW: '管理{name}', en: 'Moderate {name}' },
  mute: { zhCN: '音频静音', zhTW: '音訊靜音', en: 'Mute Audio' },
  unmute: { zhCN: '取消音频静音', zhTW: '取消音訊靜音', en: 'Unmute Audio' },
  hide: { zhCN: '关闭视频', zhTW: '關閉視訊', en: 'Turn Off Video' },
  show: { zhCN: '开启视频', zhTW: '開啟視訊', en: 'Turn On Video' },
  transfer: { zhCN: '转移主持人', zhTW: '轉移主持人', en: 'Transfer Host' },
  question: {
    zhCN: '确认将主持人转移给 {name} 吗？',
    zhTW: '確認將主持人轉移給 {name} 嗎？',
    en: 'Transfer host privileges to {name}?',
  },
} satisfies Record<string, Texts>
