import { expect, onTestFinished, test, vi } from 'vitest'
import { Deferred } from '@/core/utils/Deferred'
import type { ConnectionKind } from '@/platform/connectivity'
import { AvatarCache } from './AvatarCacheManager'
import { AvatarFiles } from './AvatarFiles'

const files = new AvatarFiles()
const images = { get: vi.fn(async (url: string) => new Blob([url])) }

test('pictures are fetched ahead of time once, and again only after they were removed', async () => {
  const cache = new AvatarCache(files, images)
  cache.prefetchUrls(['/a.png', ' /a.png', 'null', '', 'b.png'])
  await vi.waitFor(() => expect(images.get).toHaveBeenCalledTimes(2))
  await cache.prefetch('/a.png')
  expect(images.get).toHaveBeenCalledTimes(2)
  await cache.removeFile('/a.png')
  await cache.prefetch('/a.png')
  expect(images.get).toHaveBeenCalledTimes(3)
})

test('of a long list, the pictures that are seen first are fetched ahead', async () => {
  images.get.mockClear()
  const cache = new AvatarCache(files, images)
  const rows = Array.from({ length: 200 }, (_, index) => `/row${index}.png`)
  cache.prefetchUrls(rows)
  await vi.waitFor(() => expect(images.get).toHaveBeenCalledTimes(50))
  expect(images.get.mock.lastCall?.[0]).toMatch('/row49.png')
})

test('rows that are only passed in a quick scroll load no pictures', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  images.get.mockClear()
  const cache = new AvatarCache(files, images)
  const [pass] = ['/passed.png', '/seen.png'].map((url) => cache.follow(url, () => {}))
  await vi.advanceTimersByTimeAsync(20)
  pass?.()
  await vi.advanceTimersByTimeAsync(200)
  expect(images.get.mock.calls.map(([url]) => url)).toEqual(['/seen.png'])
})

test('the next start finds the pictures on the disk, without a request', async () => {
  await new AvatarCache(files, images).prefetch('/c.png')
  const url = images.get.mock.lastCall![0]
  images.get.mockClear()
  const next = new AvatarCache(files, images)
  expect(next.picture(url).status).toBe('shown')
  expect(images.get).not.toHaveBeenCalled()
})

test('clearing takes every picture, also one that is still on its way', async () => {
  const late = new Deferred<Blob>()
  const get = vi.fn((url: string) => (url.endsWith('late.png') ? late.promise : images.get(url)))
  const cache = new AvatarCache(files, { get })
  await cache.prefetch('/there.png')
  const arrival = cache.prefetch('/late.png')
  await vi.waitFor(() => expect(get).toHaveBeenCalledTimes(2))
  await cache.clear()
  late.resolve(new Blob(['late']))
  await arrival
  expect(get.mock.calls.map(([url]) => files.find(url))).toEqual([undefined, undefined])
})

test('a prefetch that fails is silent; a repair that fails says so', async () => {
  const cache = new AvatarCache(files, { get: () => Promise.reject(new Error('offline')) })
  await cache.prefetch('/missing.png')
  await expect(cache.repair('/missing.png')).rejects.toThrow('offline')
})

test('a picture that failed for want of a network comes as soon as there is one', async () => {
  let connect = () => {}
  let isOnline = false
  const get = async () => {
    if (!isOnline) throw new Error('offline')
    return new Blob(['d'])
  }
  const listen = (listener: (kind: ConnectionKind) => void) => {
    connect = () => listener('wifi')
    return () => {}
  }
  const cache = new AvatarCache(files, { get }, { listen })
  const status = () => cache.picture('/d.png').status
  cache.follow('/d.png', () => {})
  await vi.waitFor(() => expect(status()).toBe('failed'))
  isOnline = true
  connect()
  await vi.waitFor(() => expect(status()).toBe('shown'))
})
