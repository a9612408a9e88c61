import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { isHost } from '@/domain/meetings/OpenMeetingState'
import { Button } from '@/shared/widgets/Button'
import SwitchIcon from '~icons/ic/round-flip-camera-ios'
import MicrophoneIcon from '~icons/ic/round-mic'
import MutedIcon from '~icons/ic/round-mic-off'
import CameraIcon from '~icons/ic/round-videocam'
import CameraOffIcon from '~icons/ic/round-videocam-off'
import { useMeeting, useMeetingState } from '../meetingScope'
import styles from './OwnControls.module.css'

/** The user's own microphone and camera. What the host has switched off stays off. */
export function OwnControls({ isVideo }: { isVideo: boolean }) {
  useLanguage()
  const { media } = useMeeting()
  const isMuted = useMeetingState((state) => state.media.isMuted)
  const isCameraOff = useMeetingState((state) => state.media.isCameraOff)
  const isConnected = useMeetingState((state) => state.media.line === 'connected')
  const { mutedAudio, mutedVideo } = useMeetingState((state) => state.media.orders)
  const hosts = useMeetingState(isHost)

  const turnMicrophone = () => {
    if (isMuted && mutedAudio && !hosts) AppSnackBar.show(localized(texts.staysMuted))
    else void media.setMicrophone(isMuted)
  }
  const turnCamera = () => {
    if (isCameraOff && mutedVideo && !hosts) AppSnackBar.show(localized(texts.staysUnseen))
    else void media.setCamera(isCameraOff)
  }
  return (
    <div className={styles.controls}>
      <Button
        className={styles.switch}
        icon={isMuted ? <MutedIcon /> : <MicrophoneIcon />}
        disabled={!isConnected}
        onClick={turnMicrophone}
      >
        {localized(isMuted ? texts.unmute : texts.mute)}
      </Button>
      {isVideo && (
        <>
          <Button
            className={styles.switch}
            icon={isCameraOff ? <CameraOffIcon /> : <CameraIcon />}
            disabled={!isConnected}
            onClick={turnCamera}
          >
            {localized(isCameraOff ? texts.show : texts.hide)}
          </Button>
          <Button
            look="outlined"
            icon={<SwitchIcon />}
            disabled={!isConnected}
            onClick={() => void media.switchCamera()}
          >
            {localized(texts.switchCamera)}
          </Button>
        </>
      )}
    </div>
  )
}

const texts = {
  mute: { zhCN: '静音', zhTW: '靜音', en: 'Mute' },
  unmute: { zhCN: '取消静音', zhTW: '取消靜音', en: 'Unmute' },
  hide: { zhCN: '关闭视频', zhTW: '關閉視訊', en: 'Turn Off Video' },
  show: { zhCN: '开启视频', zhTW: '開啟視訊', en: 'Turn On Video' },
  switchCamera: { zhCN: '切换摄像头', zhTW: '切換鏡頭', en: 'Switch Camera' },
  staysMuted: {
    zhCN: '你已被主持人静音，暂时不能自行解除',
    zhTW: '你已被主持人靜音，暫時無法自行解除',
    en: 'The host muted you. You cannot unmute yourself right now.',
  },
  staysUnseen: {
    zhCN: '你已被主持人关闭视频，暂时不能自行开启',
    zhTW: '你已被主持人關閉視訊，暫時無法自行開啟',
    en: 'The host turned off your video. You cannot enable it right now.',
  },
} satisfies Record<string, Texts>
