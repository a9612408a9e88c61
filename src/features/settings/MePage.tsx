import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { FavoriteMessagesPage } from '@/features/favorites/FavoriteMessagesPage'
import { editProfile } from '@/features/ownProfile/editProfile'
import { MyMomentsRow } from '@/features/ownProfile/MyMomentsRow'
import { UserProfileCard } from '@/features/ownProfile/UserProfileCard'
import { useRouter } from '@/shared/router/appRouterProvider'
import { lazyView } from '@/shared/router/lazyView'
import { locationFor } from '@/shared/router/routeTable'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { usePageHeading } from '@/shared/router/usePageHeading'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { Spoken } from '@/shared/widgets/Spoken'
import WalletIcon from '~icons/ic/outline-account-balance-wallet'
import FavoritesIcon from '~icons/ic/outline-bookmark-border'
import ProfileIcon from '~icons/ic/outline-person'
import SettingsIcon from '~icons/ic/outline-settings'
import ShareIcon from '~icons/ic/outline-share'
import MembershipIcon from '~icons/ic/outline-workspace-premium'
import QrCodeIcon from '~icons/ic/round-qr-code-2'
import styles from './MePage.module.css'

const ShareAppPage = lazyView(
  async () => (await import('@/features/ownProfile/ShareAppPage')).ShareAppPage,
)
const SettingsPage = lazyView(async () => (await import('./SettingsPage')).SettingsPage)

/** The last tab: the user, and what is theirs. */
export function MePage() {
  useLanguage()
  const heading = usePageHeading()
  return (
    <div className={styles.page}>
      <h1 ref={heading} tabIndex={-1}>
        <Spoken>{text('nav_self')}</Spoken>
      </h1>
      <UserProfileCard />
      <div className={styles.groups}>
        <OwnThings />
        <ToPassOn />
        <PreferenceGroup>
          <PreferenceRow
            icon={<SettingsIcon className={styles.settings} />}
            title={localized(texts.settings)}
            onTap={() => void rootNavigator.push(<SettingsPage />)}
          />
        </PreferenceGroup>
      </div>
    </div>
  )
}

/** What the server has switched off has no row. */
function OwnThings() {
  const router = useRouter()
  const settings = useWatch(systemSettingsProvider, ({ value }) => value)
  const account = useWatch(accountProvider)
  return (
    <PreferenceGroup>
      {(settings?.showWallet ?? true) && (
        <PreferenceRow
          icon={<WalletIcon className={styles.wallet} />}
          title={localized(texts.wallet)}
          onTap={() => void router.push(locationFor('wallet'))}
        />
      )}
      <PreferenceRow
        icon={<ProfileIcon />}
        title={localized(texts.editProfile)}
        onTap={() => void editProfile()}
      />
      {(settings?.showMembership ?? true) && (
        <PreferenceRow
          icon={<MembershipIcon className={styles.membership} />}
          title={localized(texts.membership)}
          onTap={() => void router.push(locationFor('membership'))}
        />
      )}
      <MyMomentsRow />
      {account && (
        <PreferenceRow
          icon={<FavoritesIcon />}
          title={localized(texts.favorites)}
          onTap={() => void rootNavigator.push(<FavoriteMessagesPage />)}
        />
      )}
    </PreferenceGroup>
  )
}

function ToPassOn() {
  const router = useRouter()
  return (
    <PreferenceGroup>
      <PreferenceRow
        icon={<QrCodeIcon className={styles.qrCode} />}
        title={localized(texts.qrCode)}
        onTap={() => void router.push(locationFor('myQrCode'))}
      />
      <PreferenceRow
        icon={<ShareIcon className={styles.share} />}
        title={localized(texts.share)}
        onTap={() => void rootNavigator.push(<ShareAppPage />)}
      />
    </PreferenceGroup>
  )
}

const texts = {
  wallet: { zhCN: '我的钱包', zhTW: '我的錢包', en: 'My wallet' },
  editProfile: { zhCN: '编辑资料', zhTW: '編輯資料', en: 'Edit profile' },
  membership: { zhCN: '我的会员', zhTW: '我的會員', en: 'My membership' },
  favorites: { zhCN: '收藏', zhTW: '收藏', en: 'Favorites' },
  qrCode: { zhCN: '我的二维码', zhTW: '我的二維碼', en: 'My QR code' },
  share: { zhCN: '分享 APP', zhTW: '分享 APP', en: 'Share app' },
  settings: { zhCN: '功能设置', zhTW: '功能設定', en: 'Settings' },
} satisfies Record<string, Texts>
