import { expect, test, vi } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import {
  NotificationSoundService,
  notificationSoundServiceProvider,
} from '@/domain/alerts/NotificationSoundService'
import { ApiClient } from '@/domain/api/ApiClient'
import { momentProvider } from '@/domain/moments/momentProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { fakeConnection } from '@/testing/fakeConnection'
import { fakeHttp } from '@/testing/fakeHttp'
import { setupMomentAlerts } from './setupMomentAlerts'

test('a like calls the user although no page shows moments, also after another account came', async () => {
  const { service, socket } = fakeConnection()
  const sounds = new NotificationSoundService({ api: new ApiClient(fakeHttp(() => ({})).http) })
  const play = vi.spyOn(sounds, 'playNotification').mockResolvedValue()
  const container = createContainer([
    override(webSocketServiceProvider, service),
    override(notificationSoundServiceProvider, sounds),
  ])
  setupMomentAlerts(container)
  void service.connect('token')
  socket().accept()
  socket().tell({ type: 'moment_like' })
  await vi.waitFor(() => expect(play).toHaveBeenCalledTimes(1))

  container.invalidate(momentProvider)
  socket().tell({ type: 'moment_like' })
  await vi.waitFor(() => expect(play).toHaveBeenCalledTimes(2))
  container.dispose()
})
