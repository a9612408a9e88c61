import { useState } from 'react'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { DraftAvatarButton } from '@/shared/widgets/avatar/DraftAvatarButton'
import { Button } from '@/shared/widgets/Button'
import styles from './showComponents.module.css'

const names = ['林小雨', 'Amir', '👨‍👩‍👧 family', 'zoe', '陈', 'Борис', '']

/** A picture that exists without any server. */
const picture = '/icon.svg'

export function Avatars() {
  const [member, setMember] = useState(true)
  return (
    <section>
      <h2>AvatarWidget, DraftAvatarButton</h2>
      <div className={styles.row}>
        {names.map((name) => (
          <AvatarWidget key={name} name={name} size={44} />
        ))}
        <AvatarWidget name="Picture" avatarUrl={picture} size={44} />
        <AvatarWidget name="Missing" avatarUrl="/uploads/avatars/nobody.png" size={44} />
        <AvatarWidget name="Current" avatarUrl={picture} size={44} showBorder />
        <DraftAvatarButton size={44} path={undefined} label="Choose" onTap={() => {}} />
      </div>
      <div className={styles.row}>
        <AvatarWidget name="Yearly" size={64} premiumType={member ? 'yearly' : ''} />
        <AvatarWidget name="Season" size={44} premiumType={member ? 'Season pass' : ''} />
        <AvatarWidget
          name="Picture"
          avatarUrl={picture}
          size={104}
          borderRadius={8}
          premiumType={member ? 'yearly' : ''}
        />
        <Button look="text" onClick={() => setMember(!member)}>
          Membership
        </Button>
      </div>
    </section>
  )
}
