import { type MouseEvent, type SyntheticEvent, useEffect, useEffectEvent } from 'react'
import { text } from '@/core/i18n/text'
import RefreshIcon from '~icons/ic/round-refresh'
import { Spinner } from '../Spinner'
import type { PictureProps } from './MediaImage'
import styles from './MediaImage.module.css'

export function Waiting({ placeholder = <Spinner /> }: PictureProps) {
  return <span className={styles.waiting}>{placeholder}</span>
}

interface DrawingProps extends PictureProps {
  address: string
  /** It is loaded, but not unpacked. */
  isHidden?: boolean
  onBroken?: () => void
}

export function Drawing(props: DrawingProps) {
  const { address, isHidden, alt = '', fit = 'cover', position, onLoad, onBroken } = props
  const loaded = ({ currentTarget }: SyntheticEvent<HTMLImageElement>) =>
    onLoad?.({ width: currentTarget.naturalWidth, height: currentTarget.naturalHeight })
  return (
    <img
      className={fit === 'cover' ? styles.image : styles.contained}
      style={{ objectPosition: position, visibility: isHidden ? 'hidden' : undefined }}
      src={address}
      alt={alt}
      // Together with the row around it, not a frame later.
      decoding="sync"
      draggable={false}
      onLoad={loaded}
      onError={onBroken}
    />
  )
}

export function Failure(props: PictureProps & { onRetry: () => void }) {
  const { failure, retryLabel, onError, onRetry } = props
  const tell = useEffectEvent(() => onError?.())
  useEffect(() => tell(), [])
  if (failure !== undefined) return <span className={styles.waiting}>{failure}</span>
  const retry = (event: MouseEvent) => {
    // A tap on the picture itself opens it.
    event.stopPropagation()
    onRetry()
  }
  return (
    <button
      type="button"
      className={retryLabel ? styles.labelled : styles.retry}
      aria-label={retryLabel ?? text('retry')}
      onClick={retry}
    >
      <RefreshIcon />
      {retryLabel}
    </button>
  )
}
