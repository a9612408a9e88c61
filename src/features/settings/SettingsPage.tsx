import { useNotifier, useWatch } from '@/core/container/react'
import { AppSnackBar } from '@/core/feedback/AppSnackBar'
import { type AppLanguage, appLanguages } from '@/core/i18n/AppLanguage'
import { languageProvider, useLanguage } from '@/core/i18n/languageProvider'
import { localized } from '@/core/i18n/localized'
import { publicIdWithValue } from '@/core/i18n/publicIdTexts'
import { text } from '@/core/i18n/text'
import { themeModeProvider, themeModes } from '@/core/theme/themeModeProvider'
import { publicDisplayName } from '@/core/utils/publicIdentity'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { authServiceProvider } from '@/domain/session/authServiceProvider'
import { showAccountSwitcherSheet } from '@/features/auth/showAccountSwitcherSheet'
import { useRouter } from '@/shared/router/appRouterProvider'
import { lazyView } from '@/shared/router/lazyView'
import { locationFor } from '@/shared/router/routeTable'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { AvatarWidget } from '@/shared/widgets/avatar/AvatarWidget'
import { Button } from '@/shared/widgets/Button'
import { Page } from '@/shared/widgets/Page'
import { choosePreference } from '@/shared/widgets/rows/choosePreference'
import { confirmSetting } from '@/shared/widgets/rows/confirmSetting'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import WalletIcon from '~icons/ic/outline-account-balance-wallet'
import LookIcon from '~icons/ic/outline-auto-awesome'
import ChatIcon from '~icons/ic/outline-chat'
import StickerIcon from '~icons/ic/outline-emoji-emotions'
import HelpIcon from '~icons/ic/outline-help-outline'
import AppearanceIcon from '~icons/ic/outline-palette'
import SwitchIcon from '~icons/ic/outline-switch-account'
import LanguageIcon from '~icons/ic/outline-translate'
import MemberIcon from '~icons/ic/outline-workspace-premium'
import styles from './SettingsPage.module.css'

const StickersPage = lazyView(async () => (await import('./stickers/StickersPage')).StickersPage)
const FAQPage = lazyView(async () => (await import('./help/FAQPage')).FAQPage)

/** Who is signed in, and the settings that there are so far. */
export function SettingsPage() {
  useLanguage()
  const auth = useNotifier(authServiceProvider)
  const router = useRouter()
  const signOut = async () => {
    const agreed = await confirmSetting({
      title: text('logout'),
      message: localized(texts.question),
      confirmLabel: localized(texts.leave),
      destructive: true,
    })
    if (agreed) await auth.signOutDevice()
  }
  return (
    <div className={styles.page}>
      <Page leading="none" title={text('nav_self')}>
        <Owner />
        <PreferenceGroup>
          <PreferenceRow
            icon={<SwitchIcon />}
            title={localized(texts.switchAccount)}
            onTap={() => void showAccountSwitcherSheet()}
          />
          <MoneyRows />
          <LanguageRow />
          <AppearanceRow />
          <PreferenceRow
            icon={<ChatIcon />}
            title={text('chat_settings')}
            onTap={() => void router.push(locationFor('chatSettings'))}
          />
          <PreferenceRow
            icon={<LookIcon />}
            title={text('personalization_settings')}
            onTap={() => void router.push(locationFor('personalization'))}
          />
          <PreferenceRow
            icon={<StickerIcon />}
            title={text('stickers_emoji')}
            onTap={() => void rootNavigator.push(<StickersPage />)}
          />
          <PreferenceRow
            icon={<HelpIcon />}
            title={localized(texts.help)}
            onTap={() => void rootNavigator.push(<FAQPage />)}
          />
        </PreferenceGroup>
        <Button look="text" wide destructive className={styles.leave} onClick={signOut}>
          {text('logout')}
        </Button>
      </Page>
    </div>
  )
}

function Owner() {
  const user = useWatch(authServiceProvider, (state) => state.user)
  if (!user) return null
  const name = publicDisplayName(user.nickname || user.username, text('user'))
  return (
    <div className={styles.owner}>
      <AvatarWidget
        name={name}
        avatarUrl={user.avatar}
        userId={user.uuid}
        size={60}
        premiumType={user.premiumType}
      />
      <div className={styles.names}>
        <p className={styles.name}>{name}</p>
        {user.queshId && <p className={styles.id}>{publicIdWithValue(user.queshId)}</p>}
      </div>
    </div>
  )
}

/** What the server has switched off has no row. */
function MoneyRows() {
  const router = useRouter()
  const settings = useWatch(systemSettingsProvider, ({ value }) => value)
  return (
    <>
      {(settings?.showWallet ?? true) && (
        <PreferenceRow
          icon={<WalletIcon />}
          title={localized(texts.wallet)}
          onTap={() => void router.push(locationFor('wallet'))}
        />
      )}
      {(settings?.showMembership ?? true) && (
        <PreferenceRow
          icon={<MemberIcon />}
          title={localized(texts.membership)}
          onTap={() => void router.push(locationFor('membership'))}
        />
      )}
    </>
  )
}

function LanguageRow() {
  const language = useLanguage()
  const notifier = useNotifier(languageProvider)
  const change = (option: AppLanguage) =>
    notifier.setLanguage(option).catch(() => AppSnackBar.error(text('network_error')))
  const choose = async () => {
    const chosen = await choosePreference({
      title: text('language'),
      current: language,
      options: appLanguages.map((option) => [option, option.displayName]),
    })
    if (chosen) await change(chosen)
  }
  return (
    <PreferenceRow
      icon={<LanguageIcon />}
      title={text('language')}
      value={language.displayName}
      onTap={() => void choose()}
    />
  )
}

const modes = { system: 'system_mode', light: 'light_mode', dark: 'dark_mode' } as const

function AppearanceRow() {
  useLanguage()
  const mode = useWatch(themeModeProvider)
  const notifier = useNotifier(themeModeProvider)
  const choose = async () => {
    const chosen = await choosePreference({
      title: text('appearance'),
      current: mode,
      options: themeModes.map((option) => [option, text(modes[option])]),
    })
    if (chosen) await notifier.choose(chosen)
  }
  return (
    <PreferenceRow
      icon={<AppearanceIcon />}
      title={text('appearance')}
      value={text(modes[mode])}
      onTap={() => void choose()}
    />
  )
}

const texts = {
  help: { zhCN: '帮助中心', zhTW: '幫助中心', en: 'Help Center' },
  wallet: { zhCN: '我的钱包', zhTW: '我的錢包', en: 'My wallet' },
  membership: { zhCN: '我的会员', zhTW: '我的會員', en: 'My membership' },
  switchAccount: { zhCN: '切换账号', zhTW: '切換帳號', en: 'Switch account' },
  question: {
    zhCN: '确定要退出登录吗？退出后其他已记住的账号仍然保留。',
    zhTW: '確定要退出登入嗎？退出後其他已記住的帳號仍然保留。',
    en: 'Sign out? Other saved accounts will be kept.',
  },
  leave: { zhCN: '退出', zhTW: '退出', en: 'Sign out' },
}
