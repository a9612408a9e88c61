import { atHome } from '@/app/atHome'
import type { Container } from '@/core/container/Container'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { isNative } from '@/platform/shell'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { topmostPage } from '@/shared/router/topmostPage'

/** Asks everybody once, on phones, whether and how pushes may reach them. */
export function offerPushes(container: Container): (() => void) | undefined {
  if (!isNative()) return undefined
  const offer = async (account: string) => {
    if (!account || !(await atHome(container))) return
    await nothingAboveTabs()
    const { offerGetui } = await import('@/features/settings/notifications/getui/offerGetui')
    if (container.read(accountProvider) === account)
      await offerGetui(container, { automatic: true })
  }
  return container.listen(accountProvider, (account) => void offer(account), { immediately: true })
}

function nothingAboveTabs(): Promise<void> {
  return new Promise((resolve) => {
    const look = () => {
      if (rootNavigator.depth > 1) return
      stop()
      resolve()
    }
    const stop = topmostPage.subscribe(look)
    look()
  })
}
