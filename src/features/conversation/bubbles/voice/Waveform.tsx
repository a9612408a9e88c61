import styles from './Waveform.module.css'

const WIDTH = 90
const HEIGHT = 21
const BARS = 20
const BAR_WIDTH = 3

/** Every voice note has the same shape: nobody has listened to it yet. */
const bars = Array.from({ length: BARS }, (_, index) => {
  const x = index * ((WIDTH - BARS * BAR_WIDTH) / (BARS - 1) + BAR_WIDTH) + BAR_WIDTH / 2
  const height = HEIGHT * (0.3 + 0.7 * noise(index)) - BAR_WIDTH
  return `M${x.toFixed(1)} ${((HEIGHT - height) / 2).toFixed(1)}v${height.toFixed(1)}`
})

/** Between 0 and 1, always the same for a number. */
function noise(index: number): number {
  const value = Math.sin((index + 42) * 12.9898) * 43_758.5453
  return value - Math.floor(value)
}

interface Props {
  /** The part that was heard, from 0 to 1. */
  progress: number
  isPlaying: boolean
}

export function Waveform({ progress, isPlaying }: Props) {
  const heard = Math.min(Math.ceil(progress * BARS), BARS)
  return (
    <svg
      className={styles.waves}
      width={WIDTH}
      height={HEIGHT}
      viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
      aria-hidden
    >
      <path d={bars.slice(heard).join('')} />
      {bars.slice(0, heard).map((bar, index) => (
        <path
          key={index}
          className={isPlaying ? styles.moving : styles.heard}
          style={{ animationDelay: `${-29 * index}ms` }}
          d={bar}
        />
      ))}
    </svg>
  )
}
