import type { ReactNode } from 'react'
import type { Provider } from '@/core/container/provider'
import { text } from '@/core/i18n/text'
import { inboxUnreadProvider } from '@/domain/chats/inboxUnreadProvider'
import { pendingRequestCountProvider } from '@/domain/contacts/pendingRequestCountProvider'
import type { SystemSettings } from '@/domain/serverSettings/SystemSettings'
import { Tab } from '@/shared/router/tabs'
import DiscoverIdle from '~icons/ic/outline-explore'
import PeopleIdle from '~icons/ic/outline-people'
import PersonIdle from '~icons/ic/outline-person'
import CameraIdle from '~icons/ic/outline-photo-camera'
import ChatActive from '~icons/ic/round-chat-bubble'
import ChatIdle from '~icons/ic/round-chat-bubble-outline'
import DiscoverActive from '~icons/ic/round-explore'
import PeopleActive from '~icons/ic/round-people'
import PersonActive from '~icons/ic/round-person'
import CameraActive from '~icons/ic/round-photo-camera'
import { PortalIcon } from './PortalIcon'

interface HomeTab {
  readonly tab: number
  readonly label: (settings: SystemSettings | undefined) => string
  readonly idle: ReactNode
  readonly active: ReactNode
  /** The number on its badge. */
  readonly count?: Provider<number>
}

/** In the order of the bar. */
export const homeTabs: readonly HomeTab[] = [
  {
    tab: Tab.chats,
    label: () => text('messages'),
    idle: <ChatIdle />,
    active: <ChatActive />,
    count: inboxUnreadProvider,
  },
  {
    tab: Tab.contacts,
    label: () => text('nav_address_book'),
    idle: <PeopleIdle />,
    active: <PeopleActive />,
    count: pendingRequestCountProvider,
  },
  {
    tab: Tab.portal,
    label: (settings) => settings?.portalTitle ?? '',
    idle: <PortalIcon />,
    active: <PortalIcon />,
  },
  {
    tab: Tab.discover,
    label: () => text('tab_discover'),
    idle: <DiscoverIdle />,
    active: <DiscoverActive />,
  },
  {
    tab: Tab.circle,
    label: () => text('nav_circle'),
    idle: <CameraIdle />,
    active: <CameraActive />,
  },
  {
    tab: Tab.settings,
    label: () => text('nav_self'),
    idle: <PersonIdle />,
    active: <PersonActive />,
  },
]
