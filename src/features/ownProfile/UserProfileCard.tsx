import { useWatch } from '@/core/container/react'
import { publicIdWithValue } from '@/core/i18n/publicIdTexts'
import { text } from '@/core/i18n/text'
import { publicDisplayName } from '@/core/utils/publicIdentity'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import styles from './UserProfileCard.module.css'

/** Who is signed in. */
export function UserProfileCard() {
  const user = useWatch(authServiceProvider, (state) => state.user)
  if (!user) return null
  const name = publicDisplayName(user.nickname || user.username, text('user'))
  return (
    <div className={styles.card}>
      <div className={styles.owner}>
        <AvatarWidget
          name={name}
          avatarUrl={user.avatar}
          userId={user.uuid}
          size={64}
          premiumType={user.premiumType}
        />
        <div className={styles.words}>
          <span className={styles.name}>{name}</span>
          {user.queshId && publicIdWithValue(user.queshId)}
        </div>
      </div>
    </div>
  )
}
