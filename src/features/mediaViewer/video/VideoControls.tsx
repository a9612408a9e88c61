import { Slider } from '@base-ui/react/slider'
import { useEffect, useEffectEvent, useState } from 'react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { durationText } from '@/core/utils/durationText'
import { lengthText } from '@/core/utils/lengthText'
import type { VideoController } from '@/platform/VideoController'
import { useVideoState } from '@/shared/widgets/media/VideoView'
import { Spinner } from '@/shared/widgets/Spinner'
import PauseIcon from '~icons/ic/round-pause'
import PlayIcon from '~icons/ic/round-play-arrow'
import ReplayIcon from '~icons/ic/round-replay'
import styles from './VideoControls.module.css'
import type { VideoPlayback } from './VideoPlayback'

interface Props {
  video: VideoController
  playback: VideoPlayback
  isShown: boolean
  /**
   * Nobody has touched them for a while. Only a single video has it: its buttons are also there whenever
   * it stands still, and its minutes count on past the hour.
   */
  onLeft?: () => void
}

/** Milliseconds. */
const LEFT_AFTER_MS = 3_000

/** The button in the middle and the bar below. The keyboard reaches them also while they are hidden. */
export function VideoControls({ video, playback, isShown, onLeft }: Props) {
  useLanguage()
  const { playing, buffering, completed, position, duration } = useVideoState(video)
  const [wanted, setWanted] = useState<number>()
  const leave = useEffectEvent(() => onLeft?.())
  const isVisible = isShown || (onLeft !== undefined && !playing)
  const isIdle = isShown && playing && wanted === undefined
  useEffect(() => {
    if (!isIdle) return
    const timer = setTimeout(leave, LEFT_AFTER_MS)
    return () => clearTimeout(timer)
  }, [isIdle])
  const shown = Math.min(wanted ?? position, duration)
  const timeText = onLeft ? minutesText : durationText
  const Icon = playing ? PauseIcon : completed ? ReplayIcon : PlayIcon
  return (
    <div className={isVisible ? `${styles.controls} ${styles.shown}` : styles.controls}>
      <button
        type="button"
        className={styles.play}
        aria-label={localized(playing ? pause : completed ? replay : play)}
        onClick={() => playback.toggle()}
      >
        {playing && buffering ? <Spinner /> : <Icon />}
      </button>
      <div className={styles.bar}>
        <Slider.Root
          value={shown}
          max={Math.max(1, duration)}
          step={1}
          largeStep={10_000}
          onValueChange={(position) => setWanted(position)}
          onValueCommitted={(position) => {
            setWanted(undefined)
            playback.seek(Math.trunc(position))
          }}
        >
          <Slider.Control className={styles.slider}>
            <Slider.Track className={styles.track}>
              <Slider.Indicator className={styles.passed} />
              <Slider.Thumb
                className={styles.thumb}
                aria-label={localized({ zhCN: '播放进度', zhTW: '播放進度', en: 'Position' })}
                getAriaValueText={(_, position) => timeText(position)}
              />
            </Slider.Track>
          </Slider.Control>
        </Slider.Root>
        <div className={styles.times}>
          <span>{timeText(shown)}</span>
          <span>{timeText(duration)}</span>
        </div>
      </div>
    </div>
  )
}

const minutesText = (milliseconds: number) => lengthText(Math.floor(milliseconds / 1000))

const play = { zhCN: '播放', zhTW: '播放', en: 'Play' }
const replay = { zhCN: '重新播放', zhTW: '重新播放', en: 'Play again' }
const pause = { zhCN: '暂停', zhTW: '暫停', en: 'Pause' }
