import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { copyId } from '@/shared/utils/copyId'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { ColoredNameWidget } from '@/shared/widgets/names/ColoredNameWidget'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { Spinner } from '@/shared/widgets/Spinner'
import { editProfileText } from './editing/editProfileText'
import { useEditAvatar } from './editing/useEditAvatar'
import { ownIdLine, ownName } from './ownNames'
import { EmojiStatusButton } from './status/EmojiStatusButton'
import styles from './UserProfileCard.module.css'

/** Who is signed in. Everything on it can be changed with a tap. */
export function UserProfileCard() {
  useLanguage()
  const user = useWatch(authServiceProvider, (state) => state.user)
  const avatar = useEditAvatar()
  if (!user) return null
  const { queshId } = user
  const name = ownName(user) ?? localized(texts.nameless)
  return (
    <div className={styles.card}>
      <div className={styles.identity}>
        <button
          type="button"
          className={styles.avatar}
          aria-label={localized(texts.changeAvatar)}
          aria-busy={avatar.isChanging}
          onClick={avatar.edit}
        >
          <AvatarWidget
            name={name}
            avatarUrl={user.avatar}
            userId={user.uuid}
            size={64}
            premiumType={user.premiumType}
          />
          {avatar.isChanging && (
            <span className={styles.wait}>
              <Spinner />
            </span>
          )}
        </button>
        <div className={styles.names}>
          <div className={styles.nameLine}>
            <button
              type="button"
              className={styles.name}
              onClick={() => editProfileText('nickname')}
            >
              <ColoredNameWidget
                text={name}
                nameColor={user.nicknameColor}
                premiumType={user.premiumType}
              />
            </button>
            <EmojiStatusButton />
          </div>
          {queshId ? (
            <button type="button" className={styles.id} onClick={() => void copyId(queshId)}>
              {ownIdLine(user)}
            </button>
          ) : (
            <span className={styles.id}>{ownIdLine(user)}</span>
          )}
        </div>
      </div>
      <div className={styles.signature}>
        <PreferenceRow
          title={localized(texts.signature)}
          value={user.bio?.trim() || localized(texts.addSignature)}
          onTap={() => editProfileText('signature')}
        />
      </div>
    </div>
  )
}

const texts = {
  nameless: { zhCN: '未登录', zhTW: '未登入', en: 'Not signed in' },
  changeAvatar: { zhCN: '更换头像', zhTW: '更換頭像', en: 'Change avatar' },
  signature: { zhCN: '个性签名', zhTW: '個性簽名', en: 'Signature' },
  addSignature: { zhCN: '填写签名', zhTW: '填寫簽名', en: 'Add signature' },
} satisfies Record<string, Texts>
