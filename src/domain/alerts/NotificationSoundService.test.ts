import { existsSync } from 'node:fs'
import { expect, onTestFinished, test, vi } from 'vitest'
import type { ApiResponse } from '@/domain/api/ApiResponse'
import { Preferences } from '@/platform/preferences'
import { NotificationSoundService } from './NotificationSoundService'
import type { NotificationType } from './NotificationType'
import { soundAddress, soundOptions } from './SoundOption'

async function openService(stored: Record<string, unknown> = {}) {
  const preferences = new Preferences({
    get: async (key) => stored[key],
    set: async () => {},
    change: async () => {},
    remove: async () => {},
    keys: async () => [],
    reserve: async () => 'new',
  })
  const player = { play: vi.fn(async (_: string) => {}), stop: vi.fn() }
  const previewPlayer = { play: vi.fn(async (_: string) => {}), stop: vi.fn() }
  const device = { preferences, player, previewPlayer, tick: vi.fn(), vibrate: vi.fn() }
  const answer: ApiResponse<never> = { code: 0, message: '' }
  const api = {
    identityRevision: 1,
    get: vi.fn(async (_: string): Promise<ApiResponse<never>> => answer),
    put: vi.fn(async (_: string, __?: unknown): Promise<ApiResponse<never>> => answer),
  }
  const service = new NotificationSoundService({ api, device })
  await service.ready
  const played = () => player.play.mock.calls.map(([address]) => address)
  return { service, api, device, ...device, played }
}

test.each([
  [{}, ['coin', 'classic', 'classic']],
  [{ notification_sound_type: 1 }, ['crisp', 'classic', 'classic']],
  [{ notification_sound_type: 7 }, ['coin', 'classic', 'classic']],
  [
    {
      notification_sound_type: 1,
      notification_sound_name: 'whistle',
      incoming_voice_sound: 'crisp',
    },
    ['whistle', 'classic', 'classic'],
  ],
  [
    { notification_sound_name: 'device', incoming_video_sound: 'device' },
    ['device', 'classic', 'device'],
  ],
])('the tones stored as %j are %j', async (stored, tones) => {
  const { selectedSound, voiceSound, videoSound } = (await openService(stored)).service.state
  expect([selectedSound, voiceSound, videoSound]).toEqual(tones)
})

test('a switch that is turned while the settings are read keeps the others', async () => {
  const { api, device } = await openService({ notification_group: false })
  const service = new NotificationSoundService({ api, device })
  await service.saveSettings({ showPreview: false })
  expect(service.state).toMatchObject({ showPreview: false, groupNotification: false })
})

const coin = soundAddress('coin')

test.each<[object, NotificationType, boolean, unknown[], boolean]>([
  [{}, 'groupMessage', true, [coin], true],
  [{ notification_group: false }, 'groupMessage', true, [], false],
  [{ notification_group: false }, 'privateMessage', true, [coin], true],
  [{ notification_inapp_sound: false }, 'privateMessage', true, [], true],
  [{ notification_inapp_sound: false }, 'privateMessage', false, [coin], true],
  [{ notification_vibrate: false }, 'privateMessage', false, [coin], false],
  [{ notification_moment_sound: false }, 'momentLike', true, [], true],
  [{ notification_sound_name: 'none' }, 'privateMessage', true, [], true],
])('with %j stored, %s (in front: %s) plays %j', async (stored, type, isInApp, tones, ticks) => {
  const { service, tick, played } = await openService({ ...stored })
  await service.playNotification(type, { isInApp })
  expect(played()).toEqual(tones)
  expect(tick).toHaveBeenCalledTimes(ticks ? 1 : 0)
})

test('many messages at once call once a second; a buzz is heard among them', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { service, tick, vibrate, played } = await openService()
  const receive = (options = {}) => service.playNotification('groupMessage', options)
  for (let elapsed = 0; elapsed < 2_000; elapsed += 100) {
    await Promise.all([receive(), receive({ groupBuzz: elapsed === 500 })])
    vi.advanceTimersByTime(100)
  }
  expect(played()).toEqual([coin, coin])
  expect(tick).toHaveBeenCalledTimes(2)
  expect(vibrate).toHaveBeenCalledTimes(1)
})

test('no tone sounds during a call, which vibrates all the same', async () => {
  const { service, tick, played, previewPlayer } = await openService()
  service.isOnCall = () => true
  await service.playNotification('privateMessage')
  await service.previewSound('dew')
  expect([played(), tick.mock.calls.length, previewPlayer.play.mock.calls]).toEqual([[], 1, []])
})

test('whoever wants no words in notifications gets none from the server either', async () => {
  const { service, api } = await openService()
  await service.saveSettings({ soundEnabled: false })
  expect(api.put).not.toHaveBeenCalled()
  await Promise.all([false, true].map((showPreview) => service.saveSettings({ showPreview })))
  expect(api.put.mock.calls.map(([, body]) => body)).toEqual([
    { show_preview: false },
    { show_preview: true },
  ])

  const off = { code: 0, message: '', data: { show_preview: false } as never }
  api.get.mockImplementationOnce(async () => {
    await service.saveSettings({ showPreview: false })
    await service.saveSettings({ showPreview: true })
    return off
  })
  await service.syncSettingsToServer()
  expect(service.state.showPreview).toBe(true)
  api.get.mockResolvedValueOnce(off)
  await service.syncSettingsToServer()
  expect(service.state.showPreview).toBe(false)
  await service.syncSettingsToServer()
  expect([api.get.mock.calls.length, api.put.mock.lastCall?.[1]]).toEqual([
    2,
    { show_preview: false },
  ])
})

test('without a network, the server hears of the choice as soon as it can', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { service, api } = await openService()
  api.put.mockResolvedValueOnce({ code: -1, message: '' })
  await service.saveSettings({ showPreview: false })
  await vi.runAllTimersAsync()
  expect(api.put.mock.calls.map(([, body]) => body)).toEqual([
    { show_preview: false },
    { show_preview: false },
  ])
})

test('a tone that cannot be played gives way to the usual one', async () => {
  const { service, player, played } = await openService({ notification_sound_name: 'dew' })
  player.play.mockRejectedValueOnce(new Error('No such file'))
  await service.playNotification('privateMessage')
  expect(played()).toEqual([soundAddress('dew'), coin])
})

test('every tone has its file', () => {
  const isMissing = (address: string | undefined) => address && !existsSync(`public${address}`)
  expect(soundOptions.map(soundAddress).filter(isMissing)).toEqual([])
})
