import { useSyncExternalStore } from 'react'
import { useContainer, useWatch } from '@/core/container/react'
import { useLanguage } from '@/core/i18n/languageProvider'
import { LinkUtils } from '@/core/utils/LinkUtils'
import { GlobalHaptics } from '@/domain/alerts/GlobalHaptics'
import { contactListProvider } from '@/domain/contacts/contactListProvider'
import { systemSettingsProvider } from '@/domain/serverSettings/systemSettingsProvider'
import { chatEditModeProvider } from '@/shared/navigation/chatEditModeProvider'
import { floatingNavHiddenProvider } from '@/shared/navigation/floatingNavHiddenProvider'
import { useRouter } from '@/shared/router/appRouterProvider'
import { isTabShown, Tab } from '@/shared/router/tabs'
import { homeTabs } from './homeTabs'
import { NavItem } from './NavItem'
import styles from './TabBar.module.css'

/** Floats over the first page of every tab and makes room for what lies above it. */
export function TabBar({ current }: { current: number }) {
  useLanguage()
  const container = useContainer()
  const router = useRouter()
  const settings = useWatch(systemSettingsProvider, ({ value }) => value)
  const stack = router.branches[current]
  const isAtRoot = useSyncExternalStore(router.subscribe, () => stack?.depth === 1)
  const isEditing = useWatch(chatEditModeProvider)
  const isCovered = useWatch(floatingNavHiddenProvider)
  const isShown = isAtRoot && !isEditing && !isCovered

  const choose = (tab: number) => {
    GlobalHaptics.selection()
    if (tab === Tab.portal && settings) return void LinkUtils.openLink(settings.portalUrl)
    router.switchBranch(tab)
    const contacts = container.notifier(contactListProvider)
    if (tab === Tab.contacts && contacts.shouldRefresh) void contacts.refresh()
  }

  return (
    <nav className={isShown ? styles.bar : `${styles.bar} ${styles.hidden}`} inert={!isShown}>
      <div className={styles.tabs}>
        {homeTabs
          .filter(({ tab }) => isTabShown(tab, settings))
          .map(({ tab, label, ...look }) => (
            <NavItem
              key={tab}
              {...look}
              label={label(settings)}
              selected={tab === current}
              onTap={() => choose(tab)}
            />
          ))}
      </div>
    </nav>
  )
}
