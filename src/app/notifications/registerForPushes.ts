import type { Container } from '@/core/container/Container'
import { delay } from '@/core/utils/delay'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { pushNotificationServiceProvider } from '@/features/notBuiltYet/pushes'

/** The first screen goes first. */
const PAUSE_MS = 2_000

export async function registerForPushes(container: Container, account: string): Promise<void> {
  await delay(PAUSE_MS)
  if (container.read(accountProvider) !== account) return
  await container.read(pushNotificationServiceProvider).register()
}
