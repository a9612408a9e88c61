import type { ReactNode } from 'react'
import type { LocationPages } from '../core/router/LocationPage'
import { lazyView } from '../core/router/lazyView'
import { type RouteMatch, type RouteName, routeTable } from '../core/router/routeTable'
import { SplashPage } from '../features/splash/pages/SplashPage'
import { Button } from '../shared/widgets/Button'
import { Spinner } from '../shared/widgets/Spinner'
import { NotBuiltYetPage } from './NotBuiltYetPage'

const HomePage = lazyView(async () => (await import('../features/home/pages/HomePage')).HomePage)
const ChatPage = lazyView(async () => (await import('../features/chat/pages/ChatPage')).ChatPage)
const ChatDetailPage = lazyView(
  async () => (await import('../features/chat/pages/ChatDetailPage')).ChatDetailPage,
)
const LoginPage = lazyView(async () => (await import('../features/auth/pages/LoginPage')).LoginPage)

/** The pages that exist. A location without one here says that it is not there yet. */
const built: Partial<Record<RouteName, (match: RouteMatch) => ReactNode>> = {
  splash: () => <SplashPage />,
  login: () => <LoginPage />,
  chats: () => <ChatPage />,
  chatDetail: ({ params, query }) => (
    <ChatDetailPage chatId={params.chatId ?? ''} name={query.name ?? ''} />
  ),
}

const missing = ({ name }: RouteMatch) => <NotBuiltYetPage name={name} />

export const locationPages: LocationPages = {
  pages: Object.fromEntries(
    routeTable.map(({ name }) => [name, built[name] ?? missing]),
  ) as LocationPages['pages'],
  shell: <HomePage />,
  unknown: <NotBuiltYetPage name="?" />,
  loading: <Spinner />,
  failed: (retry) => <Button onClick={retry}>↻</Button>,
}
