import { useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { localized, type Texts } from '@/core/i18n/localized'
import { text } from '@/core/i18n/text'
import { defaultAppDisplayName } from '@/domain/serverSettings/SystemSettings'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { appVersionProvider } from '@/domain/updates/appVersionProvider'
import { showAccountSwitcherSheet } from '@/features/auth/showAccountSwitcherSheet'
import { useRouter } from '@/shared/router/appRouterProvider'
import { lazyView } from '@/shared/router/lazyView'
import { openAbove } from '@/shared/router/openAbove'
import { locationFor } from '@/shared/router/routeTable'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { PreferenceGroup } from '@/shared/widgets/rows/PreferenceGroup'
import { PreferenceRow } from '@/shared/widgets/rows/PreferenceRow'
import { PreferenceSurface } from '@/shared/widgets/rows/PreferenceSurface'
import { AppearanceRow } from './menu/AppearanceRow'
import { DevicesRow } from './menu/DevicesRow'
import { LanguageRow } from './menu/LanguageRow'
import { SignOutButton } from './menu/SignOutButton'
import styles from './SettingsPage.module.css'

const MessageFontPage = lazyView(
  async () => (await import('./chats/MessageFontPage')).MessageFontPage,
)
const NotificationSettingsPage = lazyView(
  async () => (await import('./notifications/NotificationSettingsPage')).NotificationSettingsPage,
)
const StickersPage = lazyView(async () => (await import('./stickers/StickersPage')).StickersPage)
const AboutPage = lazyView(async () => (await import('./about/AboutPage')).AboutPage)
const ContentCreditsPage = lazyView(
  async () => (await import('./about/ContentCreditsPage')).ContentCreditsPage,
)
const FAQPage = lazyView(async () => (await import('./help/FAQPage')).FAQPage)

/** The way to everything that can be set. */
export function SettingsPage() {
  useLanguage()
  const router = useRouter()
  return (
    <PreferenceSurface title={text('settings')}>
      <div className={styles.groups}>
        <PreferenceGroup>
          <PreferenceRow
            title={localized(texts.security)}
            onTap={() => void router.push(locationFor('security'))}
          />
        </PreferenceGroup>
        <PreferenceGroup>
          <LanguageRow />
          <PreferenceRow
            title={text('font_size')}
            onTap={() => void rootNavigator.push(<MessageFontPage room={undefined} />)}
          />
          <PreferenceRow
            title={text('notification_settings')}
            onTap={() => void rootNavigator.push(<NotificationSettingsPage />)}
          />
          <PreferenceRow
            title={text('privacy')}
            onTap={() => void router.push(locationFor('privacy'))}
          />
        </PreferenceGroup>
        <PreferenceGroup>
          <PreferenceRow
            title={text('data_storage')}
            onTap={() => void router.push(locationFor('dataStorage'))}
          />
          <PreferenceRow
            title={text('chat_settings')}
            onTap={() => void openAbove(locationFor('chatSettings'))}
          />
          <DevicesRow />
          <AppearanceRow />
          <PreferenceRow
            title={text('about')}
            onTap={() => void rootNavigator.push(<AboutPage />)}
          />
          <PreferenceRow
            title={localized(texts.credits)}
            onTap={() =>
              void rootNavigator.push(<ContentCreditsPage title={localized(texts.credits)} />)
            }
          />
        </PreferenceGroup>
        <PreferenceGroup>
          <PreferenceRow
            title={text('stickers_emoji')}
            onTap={() => void rootNavigator.push(<StickersPage />)}
          />
          <PreferenceRow
            title={localized(texts.help)}
            onTap={() => void rootNavigator.push(<FAQPage />)}
          />
        </PreferenceGroup>
        <PreferenceGroup>
          <PreferenceRow
            title={localized(texts.switchAccount)}
            onTap={() => void showAccountSwitcherSheet()}
          />
        </PreferenceGroup>
        <SignOutButton />
        <Version />
      </div>
    </PreferenceSurface>
  )
}

function Version() {
  const name = useWatch(systemSettingsProvider, ({ value }) => value?.displayName)
  const version = useWatch(appVersionProvider, ({ value }) => value?.version)
  return (
    <p className={styles.footer}>
      {name ?? defaultAppDisplayName}
      {version && ` v${version}`}
    </p>
  )
}

const texts = {
  security: { zhCN: '账号与安全', zhTW: '帳號與安全', en: 'Account and security' },
  credits: { zhCN: '素材版权与许可', zhTW: '素材版權與許可', en: 'Content credits' },
  help: { zhCN: '帮助中心', zhTW: '幫助中心', en: 'Help Center' },
  switchAccount: { zhCN: '切换账号', zhTW: '切換帳號', en: 'Switch Account' },
} satisfies Record<string, Texts>
