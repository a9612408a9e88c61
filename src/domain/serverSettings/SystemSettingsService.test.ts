import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import { ApiClient } from '@/domain/api/ApiClient'
import { httpProvider } from '@/domain/api/apiClientProvider'
import { preferences } from '@/platform/preferences'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { SystemSettingsService } from './SystemSettingsService'
import { systemSettingsProvider } from './systemSettingsProvider'
import { systemSettingsServiceProvider } from './systemSettingsServiceProvider'

const MINUTE = 60_000

beforeEach(async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  await preferences.remove('system_settings_cache')
  await preferences.remove('system_settings_cache_time')
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const named = (name: string): FakeAnswer => ({ body: { code: 0, data: { system_name: name } } })
const broken: FakeAnswer = { status: 503 }

/** A client that has just been started; `next` is what the server answers from now on. */
function start(first: FakeAnswer) {
  const server = { next: first }
  const { http, requests } = fakeHttp(() => server.next)
  const api = new ApiClient(http)
  return { server, http, requests, api, service: new SystemSettingsService(api) }
}

test('are asked for once by all who need them anew, and not again while they are known', async () => {
  const { service, requests } = start(named('Talk'))
  const all = await Promise.all([1, 2, 3].map(() => service.getSettings({ forceRefresh: true })))
  expect(all.map(({ displayName }) => displayName)).toEqual(['Talk', 'Talk', 'Talk'])
  await service.getSettings()
  expect(requests).toHaveLength(1)
})

test.each([
  [29, 0],
  [31, 1],
])('stored %i minutes ago, they cost %i requests', async (minutes, count) => {
  await start(named('Talk')).service.getSettings()
  vi.advanceTimersByTime(minutes * MINUTE)
  const { service, requests } = start(broken)
  expect((await service.getSettings()).displayName).toBe('Talk')
  expect(requests).toHaveLength(count)
})

test.each<[string, FakeAnswer]>([
  ['fails', broken],
  ['makes no sense', { body: { code: 0, data: { max_file_size: 'big' } } }],
])('stay as they were when the server %s', async (_, answer) => {
  const { service, server } = start(named('Talk'))
  await service.getSettings()
  server.next = answer
  expect((await service.getSettings({ forceRefresh: true })).displayName).toBe('Talk')
})

test('that another session asked for are not taken over', async () => {
  const { service, api, server } = start({ ...named('Old'), after: 100 })
  const asked = service.getSettings({ forceRefresh: true })
  await vi.advanceTimersByTimeAsync(10)
  api.setToken('ann')
  server.next = named('New')
  expect((await service.getSettings({ forceRefresh: true })).displayName).toBe('New')
  await vi.advanceTimersByTimeAsync(100)
  await asked
  expect((await service.getSettings()).displayName).toBe('New')
})

test('are asked for again when a session begins meanwhile', async () => {
  const { service, api, server } = start({ ...named('Old'), after: 100 })
  const asked = service.getSettings({ forceRefresh: true })
  await vi.advanceTimersByTimeAsync(10)
  api.setToken('ann')
  server.next = named('New')
  await vi.advanceTimersByTimeAsync(100)
  expect((await asked).displayName).toBe('New')
})

test('that are no longer right are asked for again, and help until the answer comes', async () => {
  const { service, server } = start(named('Before'))
  await service.getSettings()
  server.next = broken
  await service.clearCache()
  expect(await service.getCachedSettings()).toBeUndefined()
  expect((await service.getSettings()).displayName).toBe('Before')
  server.next = named('After')
  expect((await service.getSettings()).displayName).toBe('After')
})

test('reach whoever shows them, although somebody else has asked', async () => {
  await start(named('Before')).service.getSettings()
  const { http, requests } = fakeHttp(() => named('After'))
  const container = createContainer([override(httpProvider, http)])
  const name = () => container.read(systemSettingsProvider).value?.displayName
  container.listen(systemSettingsProvider, () => {})
  await vi.waitFor(() => expect(name()).toBe('Before'))
  expect(requests).toHaveLength(0)
  void container.read(systemSettingsServiceProvider).getSettings({ forceRefresh: true })
  await vi.waitFor(() => expect(name()).toBe('After'))
  container.dispose()
})

test('show at once when they are old, and change when the server can be reached again', async () => {
  await start(named('Old')).service.getSettings()
  vi.advanceTimersByTime(31 * MINUTE)
  const { http, requests, server } = start(broken)
  const container = createContainer([override(httpProvider, http)])
  const name = () => container.read(systemSettingsProvider).value?.displayName
  container.listen(systemSettingsProvider, () => {})
  await vi.advanceTimersByTimeAsync(1_000)
  expect([name(), requests.length]).toEqual(['Old', 1])
  server.next = named('New')
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect([name(), requests.length]).toEqual(['New', 2])
  await vi.advanceTimersByTimeAsync(5 * MINUTE)
  expect(requests).toHaveLength(2)
  container.dispose()
})
