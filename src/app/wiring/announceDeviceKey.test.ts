import { expect, test, vi } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import { Listeners } from '@/core/utils/Listeners'
import type { E2EEService } from '@/domain/e2ee/E2EEService'
import { e2eeServiceProvider } from '@/domain/e2ee/e2eeServiceProvider'
import { SystemSettings } from '@/domain/serverSettings/SystemSettings'
import type { SystemSettingsService } from '@/domain/serverSettings/SystemSettingsService'
import { systemSettingsServiceProvider } from '@/domain/serverSettings/systemSettingsServiceProvider'
import { accountProvider } from '@/domain/session/authServiceProvider'
import { announceDeviceKey } from './announceDeviceKey'

test('a server that begins to encrypt gets the key of a client that is running', async () => {
  let mode = 'plain'
  const settings = () => SystemSettings.fromJson({ message_crypto_mode: mode })
  const changes = new Listeners<SystemSettings>()
  const announce = vi.fn(async () => {})
  const container = createContainer([
    override(accountProvider, 'ann'),
    override(systemSettingsServiceProvider, {
      changes,
      getSettings: async () => settings(),
    } as SystemSettingsService),
    override(e2eeServiceProvider, { announceDeviceKey: announce } as unknown as E2EEService),
  ])
  announceDeviceKey(container)
  mode = 'strict'
  changes.tell(settings())
  await vi.waitFor(() => expect(announce).toHaveBeenCalledOnce())
})
