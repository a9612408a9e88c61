import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { publicIdLabel } from '@/core/i18n/publicIdTexts'
import { text } from '@/core/i18n/text'
import { publicIdentityValue } from '@/core/utils/publicIdentity'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { openPhoneBinding } from '@/features/auth/openPhoneBinding'
import { useRouter } from '@/shared/router/appRouterProvider'
import { openAbove } from '@/shared/router/openAbove'
import { locationFor } from '@/shared/router/routeTable'
import { closeKeyboard } from '@/shared/utils/closeKeyboard'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { Button } from '@/shared/widgets/Button'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import { ownName } from '../ownNames'
import styles from './EditProfilePage.module.css'
import { editProfileText } from './editProfileText'
import { MembershipNote } from './MembershipNote'
import { phoneText } from './phoneText'
import { UsernameRow } from './UsernameRow'
import { useEditAvatar } from './useEditAvatar'
import { useInviteFriends } from './useInviteFriends'
import { useSaveUsername } from './useSaveUsername'

/** The user's own profile. What is tapped has an editor of its own; only the username is saved from here. */
export function EditProfilePage() {
  useLanguage()
  const { save, isSaving } = useSaveUsername()
  return (
    <PreferenceSurface
      title={text('profile')}
      actions={
        <Button look="text" busy={isSaving} onClick={() => void save()}>
          {text('done')}
        </Button>
      }
    >
      <div className={styles.page} onTouchMove={closeKeyboard}>
        <MembershipNote />
        <Facts />
        <PreferenceGroup>
          <PreferenceRow
            title={text('your_color')}
            onTap={() => void openAbove(locationFor('personalization'))}
          />
          <InviteRow />
        </PreferenceGroup>
      </div>
    </PreferenceSurface>
  )
}

function Facts() {
  const router = useRouter()
  const avatar = useEditAvatar()
  const user = useWatch(authServiceProvider, (state) => state.user)
  if (!user) return null
  const picture = (
    <AvatarWidget
      name={ownName(user) ?? text('user')}
      avatarUrl={user.avatar}
      userId={user.uuid}
      size={56}
      premiumType={user.premiumType}
    />
  )
  return (
    <PreferenceGroup>
      <PreferenceRow title={text('avatar')} trailing={picture} showChevron onTap={avatar.edit} />
      <PreferenceRow
        title={text('nickname')}
        value={publicIdentityValue(user.nickname)}
        onTap={() => editProfileText('nickname')}
      />
      <PreferenceRow
        title={text('qr_code')}
        onTap={() => void router.push(locationFor('myQrCode'))}
      />
      {user.queshId && <PreferenceRow title={publicIdLabel()} value={user.queshId} />}
      <UsernameRow />
      <PreferenceRow
        title={text('phone_number')}
        value={phoneText(user.phone) ?? text('bind')}
        onTap={() => openPhoneBinding(user.phone)}
      />
      <PreferenceRow
        title={localized(texts.signature)}
        value={user.bio}
        onTap={() => editProfileText('signature')}
      />
    </PreferenceGroup>
  )
}

function InviteRow() {
  const invite = useInviteFriends()
  return <PreferenceRow title={text('invite_friends')} onTap={() => void invite()} />
}

const texts = {
  signature: { zhCN: '个性签名', zhTW: '個性簽名', en: 'Signature' },
} satisfies Record<string, Texts>
