import type { Container } from '@/core/container/Container'
import { type StateProvider, stateProvider } from '@/core/container/provider'
import type { ChatType } from '@/domain/kinds/ChatType'
import type { Moment } from '@/domain/moments/Moment'
import { accountProvider } from '@/domain/session/authServiceProvider'

export type DesktopPanelType =
  | 'none'
  | 'user'
  | 'group'
  | 'channel'
  | 'contactGroups'
  | 'friendRequests'
  | 'searchUsers'
  | 'fileAssistant'
  | 'momentDetail'
  | 'momentNotifications'
  | 'momentSearch'
  | 'settingsAccount'
  | 'settingsProfile'
  | 'settingsChatSettings'
  | 'settingsNotification'
  | 'settingsPrivacy'
  | 'settingsDataStorage'
  | 'settingsDevices'
  | 'settingsStickers'
  | 'settingsFaq'
  | 'settingsAbout'

/** What the panel beside the conversations shows on a wide screen. */
export interface DesktopProfileInfo {
  readonly panel: DesktopPanelType
  /** The id of what is shown, or a word for a panel that there is only one of. */
  readonly key: string
  readonly name?: string
  readonly avatar?: string
  /** The conversation from which somebody's profile was opened. */
  readonly chatId?: string
  /** For the details of a moment. */
  readonly moment?: Moment
}

export interface SelectedChatInfo {
  readonly chatId: string
  readonly name: string
  readonly avatar?: string
  readonly type: ChatType
  /** The message to go to. */
  readonly messageId?: string
}

/** Another account starts anew. */
function accountSelection<T>(initial: T): StateProvider<T> {
  return stateProvider<T>((ref) => {
    ref.watch(accountProvider)
    return initial
  })
}

export const desktopProfileProvider = accountSelection<DesktopProfileInfo>({
  panel: 'none',
  key: '',
})
export const selectedChatInfoProvider = accountSelection<SelectedChatInfo | undefined>(undefined)
export const selectedChatIdProvider = accountSelection<string | undefined>(undefined)
export const desktopNavIndexProvider = accountSelection(0)

export function selectDesktopFileAssistant(container: Container): void {
  container.notifier(selectedChatIdProvider).set(undefined)
  container.notifier(selectedChatInfoProvider).set(undefined)
  container.notifier(desktopProfileProvider).set({ panel: 'fileAssistant', key: 'file-assistant' })
}
