import { fill, localized } from '@/core/i18n/localized'
import type { CallServiceState } from '@/domain/calls/CallServiceState'
import HangUpIcon from '~icons/ic/round-call-end'
import MicIcon from '~icons/ic/round-mic'
import MicOffIcon from '~icons/ic/round-mic-off'
import CameraIcon from '~icons/ic/round-videocam'
import CameraOffIcon from '~icons/ic/round-videocam-off'
import { callSoundOf } from '../callSound'
import { useCallActions } from '../useCallActions'
import { CallControlButton } from './CallControlButton'
import styles from './CallOverlay.module.css'

/** What can be done without opening the page of the call. */
export function OverlayControls({ state }: { state: CallServiceState }) {
  const { isMuted, isVideoEnabled, isAudioRouteChanging, callInfo } = state
  const { toggleMute, toggleSpeaker, toggleVideo, hangUp } = useCallActions()
  const { isLoud, icon, shortLabel, fixedBecause } = callSoundOf(state)
  return (
    <div className={styles.controls}>
      <CallControlButton
        icon={isMuted ? <MicOffIcon /> : <MicIcon />}
        label={localized(isMuted ? texts.unmute : texts.mute)}
        semanticLabel={localized(texts.microphoneMute)}
        isActive={isMuted}
        onTap={toggleMute}
      />
      <CallControlButton
        icon={icon}
        label={isAudioRouteChanging ? localized(texts.switching) : shortLabel}
        semanticLabel={
          fixedBecause
            ? fill(localized(texts.soundFrom), { route: shortLabel })
            : localized(texts.speaker)
        }
        hint={fixedBecause}
        isActive={fixedBecause ? undefined : isLoud}
        isBusy={isAudioRouteChanging}
        onTap={fixedBecause ? undefined : toggleSpeaker}
      />
      {callInfo?.callType === 'video' && (
        <CallControlButton
          icon={isVideoEnabled ? <CameraIcon /> : <CameraOffIcon />}
          label={localized(isVideoEnabled ? texts.cameraOff : texts.cameraOn)}
          semanticLabel={localized(texts.cameraIsOff)}
          isActive={!isVideoEnabled}
          onTap={toggleVideo}
        />
      )}
      <CallControlButton
        icon={<HangUpIcon />}
        label={localized(state.state === 'outgoing' ? texts.cancel : texts.end)}
        isDestructive
        onTap={hangUp}
      />
    </div>
  )
}

const texts = {
  mute: { zhCN: '静音', zhTW: '靜音', en: 'Mute' },
  unmute: { zhCN: '取消静音', zhTW: '取消靜音', en: 'Unmute' },
  microphoneMute: { zhCN: '麦克风静音', zhTW: '麥克風靜音', en: 'Microphone mute' },
  speaker: { zhCN: '扬声器', zhTW: '揚聲器', en: 'Speaker' },
  switching: { zhCN: '切换中', zhTW: '切換中', en: 'Switching' },
  soundFrom: {
    zhCN: '当前音频输出：{route}',
    zhTW: '目前音訊輸出：{route}',
    en: 'Current audio output: {route}',
  },
  cameraOn: { zhCN: '开启视频', zhTW: '開啟視訊', en: 'Camera on' },
  cameraOff: { zhCN: '关闭视频', zhTW: '關閉視訊', en: 'Camera off' },
  cameraIsOff: { zhCN: '摄像头关闭', zhTW: '攝像頭關閉', en: 'Camera off' },
  cancel: { zhCN: '取消', zhTW: '取消', en: 'Cancel' },
  end: { zhCN: '挂断', zhTW: '掛斷', en: 'End' },
}
