import type { SystemSettings } from '@/domain/serverSettings/SystemSettings'

/** The tabs' numbers: each has a stack of its own. The bar shows them in another order. */
export const Tab = {
  chats: 0,
  contacts: 1,
  portal: 2,
  discover: 3,
  settings: 4,
  circle: 5,
} as const

/** The location that each tab starts with, by its number. */
export const tabRoots: readonly string[] = [
  '/home',
  '/contacts',
  '/portal',
  '/discover',
  '/settings',
  '/circle',
]

type Switches = Pick<SystemSettings, 'hasCustomPortal' | 'showDiscover' | 'showMomentTab'>

/** @param settings the server's, absent until they are known */
export function isTabShown(tab: number, settings: Switches | undefined): boolean {
  if (tab === Tab.portal) return settings?.hasCustomPortal ?? false
  if (tab === Tab.discover) return settings?.showDiscover ?? true
  if (tab === Tab.circle) return settings?.showMomentTab ?? true
  return true
}

/** Where to go when the server has just taken the current tab away; nothing while it is there. */
export function tabInstead(current: number, settings: Switches | undefined): number | undefined {
  if (!settings || isTabShown(current, settings)) return undefined
  return settings.showDiscover ? Tab.discover : Tab.chats
}
