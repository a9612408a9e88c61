import { useAvatarPicture } from '@/shared/widgets/avatar/useAvatarPicture'
import styles from './VoiceCallBackdrop.module.css'

/** The blurred picture of the other person, behind a call without a video. */
export function VoiceCallBackdrop({ avatarUrl }: { avatarUrl: string | undefined }) {
  const { picture, reportBroken } = useAvatarPicture(avatarUrl)
  return (
    <div className={styles.backdrop} aria-hidden="true">
      {picture?.status === 'shown' && <img src={picture.src} alt="" onError={reportBroken} />}
    </div>
  )
}
