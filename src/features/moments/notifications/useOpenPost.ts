import { useState } from 'react'
import { useContainer } from '@/core/container/react'
import { Guard } from '@/core/utils/Guard'
import { apiClientProvider } from '@/domain/api/apiClientProvider'
import { fetchVisibleMoment } from '@/domain/moments/fetchVisibleMoment'
import { momentNotificationsProvider } from '@/domain/moments/momentNotificationsProvider'
import { momentProvider } from '@/domain/moments/momentProvider'
import { momentUnavailable } from '@/domain/moments/momentUnavailable'
import { ownMomentsProvider } from '@/domain/moments/ownMomentsProvider'
import { accountProvider, authServiceProvider } from '@/domain/session/authServiceProvider'
import { useTopCheck } from '@/shared/router/page'
import { openMomentDetail } from '../openMomentDetail'

/** Opens a moment as it is now; what the lists say of it is loaded anew afterwards. */
export function useOpenPost() {
  const container = useContainer()
  const isOnTop = useTopCheck()
  const [isOpening, setIsOpening] = useState(false)
  const open = async (id: string, options?: { writes: boolean }) => {
    if (isOpening) return
    setIsOpening(true)
    const { user } = container.read(authServiceProvider)
    const guard = new Guard(() => isOnTop() && container.read(accountProvider) === user?.uuid)
    const moment = await fetchVisibleMoment(container.read(apiClientProvider), user, id).catch(
      () => undefined,
    )
    setIsOpening(false)
    if (moment && !guard.stale) {
      container.notifier(momentProvider).renew(moment)
      await openMomentDetail(moment, options)
    } else if (!guard.stale) momentUnavailable()
    for (const kind of ['posted', 'liked'] as const) container.invalidate(ownMomentsProvider(kind))
    void container.notifier(momentNotificationsProvider).load()
  }
  return { open, isOpening }
}
