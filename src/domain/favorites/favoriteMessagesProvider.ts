import { notifierProvider } from '@/core/container/provider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { FavoriteMessageService } from './FavoriteMessageService'

/** The messages that the signed-in user has kept. */
export const favoriteMessagesProvider = notifierProvider(
  (ref) => new FavoriteMessageService(ref.watch(accountProvider)),
)
