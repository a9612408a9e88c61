import { notifierProvider, provider } from '@/core/container/provider'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { lifecycle } from '@/platform/lifecycle'
import { BulletinController } from './BulletinController'
import { BulletinMemory } from './BulletinMemory'

const EVENTS = ['system_announcement', 'bulletins_changed', 'connected']

/** Kept current while it is followed; empty when nobody is signed in. */
export const bulletinProvider = notifierProvider(
  (ref) => {
    const api = ref.watch(apiClientProvider)
    const account = ref.watch(accountProvider)
    if (!account) return new BulletinController(api)
    const bulletins = new BulletinController(api, new BulletinMemory(account))
    const refresh = () => void bulletins.refresh()
    const socket = ref.notifier(webSocketServiceProvider)
    ref.onDispose(socket.on(EVENTS, refresh))
    ref.onDispose(lifecycle.listen((state) => state === 'resumed' && refresh()))
    refresh()
    return bulletins
  },
  { releaseAfter: 0 },
)

export const unreadBulletinsProvider = provider(
  (ref) => ref.watch(bulletinProvider, ({ unread }) => unread),
  { releaseAfter: 0 },
)
