import { localized } from '@/core/i18n/localized'
import type { CallServiceState } from '@/domain/calls/CallServiceState'
import HangUpIcon from '~icons/ic/round-call-end'
import FlipIcon from '~icons/ic/round-cameraswitch'
import MicIcon from '~icons/ic/round-mic'
import MicOffIcon from '~icons/ic/round-mic-off'
import CameraIcon from '~icons/ic/round-videocam'
import CameraOffIcon from '~icons/ic/round-videocam-off'
import QuietIcon from '~icons/ic/round-volume-off'
import { callSoundOf } from '../callSound'
import { useCallActions } from '../useCallActions'
import styles from './CallControls.module.css'
import { VoiceCallAction } from './VoiceCallAction'

interface Props {
  state: CallServiceState
}

/** The buttons of a call. */
export function CallControls({ state }: Props) {
  const { hangUp } = useCallActions()
  const end = (
    <VoiceCallAction
      icon={<HangUpIcon />}
      label={localized(texts.end)}
      isDestructive
      onTap={hangUp}
    />
  )
  if (state.callInfo?.callType !== 'video') {
    return (
      <div className={styles.voice}>
        <MicrophoneAction state={state} />
        {end}
        <SoundAction state={state} />
      </div>
    )
  }
  return (
    <div className={styles.video}>
      <MicrophoneAction state={state} shortLabel={localized(texts.mic)} />
      <SoundAction state={state} shortLabel={localized(texts.speaker)} />
      {end}
      <CameraAction state={state} />
      <FlipAction state={state} />
    </div>
  )
}

interface ShortProps extends Props {
  /** For a row of many. */
  shortLabel?: string
}

function MicrophoneAction({ state: { isMuted }, shortLabel }: ShortProps) {
  const { toggleMute } = useCallActions()
  const label = localized(isMuted ? texts.micOff : texts.micOn)
  return (
    <VoiceCallAction
      icon={isMuted ? <MicOffIcon /> : <MicIcon />}
      label={shortLabel ?? label}
      semanticLabel={label}
      isActive={!isMuted}
      onTap={toggleMute}
    />
  )
}

function SoundAction({ state, shortLabel }: ShortProps) {
  const { toggleSpeaker } = useCallActions()
  const { isLoud, icon, label, fixedBecause } = callSoundOf(state)
  if (fixedBecause) return <VoiceCallAction icon={icon} label={label} hint={fixedBecause} />
  const isChanging = state.isAudioRouteChanging
  const words = localized(isLoud ? texts.speakerOn : texts.speakerOff)
  return (
    <VoiceCallAction
      icon={isLoud ? icon : <QuietIcon />}
      label={isChanging ? localized(texts.switching) : (shortLabel ?? words)}
      semanticLabel={isChanging ? words + localized(texts.andSwitching) : words}
      isActive={isLoud}
      isBusy={isChanging}
      onTap={toggleSpeaker}
    />
  )
}

function CameraAction({ state: { isVideoEnabled } }: Props) {
  const { toggleVideo } = useCallActions()
  return (
    <VoiceCallAction
      icon={isVideoEnabled ? <CameraIcon /> : <CameraOffIcon />}
      label={localized(texts.camera)}
      semanticLabel={localized(isVideoEnabled ? texts.cameraOn : texts.cameraOff)}
      isActive={isVideoEnabled}
      onTap={toggleVideo}
    />
  )
}

function FlipAction({ state: { isVideoEnabled } }: Props) {
  const { switchCamera } = useCallActions()
  return (
    <VoiceCallAction
      icon={<FlipIcon />}
      label={localized(texts.flip)}
      onTap={isVideoEnabled ? switchCamera : undefined}
      hint={isVideoEnabled ? undefined : localized(texts.cameraFirst)}
    />
  )
}

const texts = {
  micOn: { zhCN: '麦克风已开启', zhTW: '麥克風已開啟', en: 'Microphone on' },
  micOff: { zhCN: '麦克风已关闭', zhTW: '麥克風已關閉', en: 'Microphone off' },
  mic: { zhCN: '麦克风', zhTW: '麥克風', en: 'Mic' },
  speakerOn: { zhCN: '扬声器已开启', zhTW: '揚聲器已開啟', en: 'Speaker on' },
  speakerOff: { zhCN: '扬声器已关闭', zhTW: '揚聲器已關閉', en: 'Speaker off' },
  speaker: { zhCN: '扬声器', zhTW: '揚聲器', en: 'Speaker' },
  switching: { zhCN: '切换中', zhTW: '切換中', en: 'Switching' },
  andSwitching: { zhCN: '，正在切换', zhTW: '，正在切換', en: ', switching' },
  end: { zhCN: '挂断', zhTW: '掛斷', en: 'End' },
  camera: { zhCN: '摄像头', zhTW: '攝像頭', en: 'Camera' },
  cameraOn: { zhCN: '摄像头已开启', zhTW: '攝像頭已開啟', en: 'Camera on' },
  cameraOff: { zhCN: '摄像头已关闭', zhTW: '攝像頭已關閉', en: 'Camera off' },
  flip: { zhCN: '翻转', zhTW: '翻轉', en: 'Flip' },
  cameraFirst: { zhCN: '请先开启摄像头', zhTW: '請先開啟攝像頭', en: 'Turn the camera on first' },
}
