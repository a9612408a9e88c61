import CameraIcon from '~icons/ic/round-photo-camera'
import { MediaImage } from '../media/MediaImage'
import styles from './DraftAvatarButton.module.css'

interface Props {
  /** The edge, in pixels. */
  size: number
  /** Where the chosen picture lies on this device. */
  path: string | undefined
  label: string
  onTap: () => void
}

/** The place of a picture that can still be chosen. */
export function DraftAvatarButton({ size, path, label, onTap }: Props) {
  const camera = <CameraIcon />
  return (
    <button
      type="button"
      className={styles.button}
      style={{ width: size, height: size }}
      aria-label={label}
      title={label}
      onClick={onTap}
    >
      {path ? <MediaImage source={path} placeholder={camera} failure={camera} /> : camera}
    </button>
  )
}
