import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import { httpProvider } from '@/domain/api/apiClientProvider'
import type { E2EEService } from '@/domain/e2ee/E2EEService'
import { e2eeServiceProvider } from '@/domain/e2ee/e2eeServiceProvider'
import { e2eeTexts } from '@/domain/e2ee/e2eeTexts'
import { KeyRequestError } from '@/domain/e2ee/KeyRequestError'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { preferences } from '@/platform/preferences'
import { fakeConnection } from '@/testing/fakeConnection'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { announceDeviceKey } from './announceDeviceKey'

beforeEach(async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  await preferences.remove('system_settings_cache_time')
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const mode = (message_crypto_mode: string): FakeAnswer => ({
  body: { code: 0, data: { message_crypto_mode } },
})

/** A client in front, in which nobody writes. */
async function lookAt(server: { settings: FakeAnswer }) {
  const { http } = fakeHttp(() => server.settings)
  const { service: socket } = fakeConnection()
  const announce = vi.fn(async () => {})
  const container = createContainer([
    override(accountProvider, 'ann'),
    override(httpProvider, http),
    override(webSocketServiceProvider, socket),
    override(e2eeServiceProvider, { announceDeviceKey: announce } as unknown as E2EEService),
  ])
  const stop = announceDeviceKey(container)
  await vi.advanceTimersByTimeAsync(1_000)
  return { container, announce, socket, stop }
}

test('a server that begins to encrypt gets the key of a client that is running', async () => {
  const server = { settings: mode('plain') }
  const { container, announce } = await lookAt(server)
  server.settings = mode('strict')
  await container.read(systemSettingsServiceProvider).getSettings({ forceRefresh: true })
  await vi.waitFor(() => expect(announce).toHaveBeenCalled())
})

test('each connection asks whether the server encrypts now, until it has answered', async () => {
  const server = { settings: mode('plain') }
  const { announce, socket, stop } = await lookAt(server)
  server.settings = { status: 503 }
  socket.announceGap()
  await vi.advanceTimersByTimeAsync(1_000)
  expect(announce).not.toHaveBeenCalled()
  server.settings = mode('strict')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(announce).toHaveBeenCalled()
  stop()
})

test('a key that the server did not hear of is told again', async () => {
  const { announce, socket, stop } = await lookAt({ settings: mode('strict') })
  announce.mockClear()
  const unheard = new KeyRequestError({ code: -1, message: '' }, e2eeTexts.registrationFailed)
  announce.mockRejectedValueOnce(unheard)
  socket.announceGap()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(announce).toHaveBeenCalledTimes(2)
  stop()
})
