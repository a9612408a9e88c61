import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createContainer, override } from '@/core/container/Container'
import { webSocketServiceProvider } from '@/domain/socket/webSocketServiceProvider'
import { fakeConnection } from '@/testing/fakeConnection'
import { countdownClockProvider } from './countdownClockProvider'

beforeEach(() => vi.useFakeTimers({ now: 1_800_000_000_000 }))
afterEach(() => vi.useRealTimers())

test('the clock is set by one ping when it was not set lately, and whoever watches it hears', async () => {
  const { service, sockets } = fakeConnection()
  const container = createContainer([override(webSocketServiceProvider, service)])
  const watcher = vi.fn()
  const leave = container.listen(countdownClockProvider, watcher)
  void service.connect('token')
  await vi.advanceTimersByTimeAsync(0)
  const socket = sockets[0]!
  socket.accept()
  await vi.advanceTimersByTimeAsync(0)
  const pings = () => socket.sent.filter(({ type }) => type === 'ping')
  expect(pings()).toHaveLength(1)

  socket.tell({ type: 'pong', seq: pings()[0]!.seq, time: Date.now() + 90_000 })
  await vi.advanceTimersByTimeAsync(0)
  expect(watcher).toHaveBeenCalledTimes(1)
  expect(container.read(countdownClockProvider).now()).toBe(Date.now() + 90_000)
  expect(pings()).toHaveLength(1)

  leave()
  await vi.advanceTimersByTimeAsync(12_000)
  container.listen(countdownClockProvider, watcher)
  await vi.advanceTimersByTimeAsync(0)
  expect(pings()).toHaveLength(2)
  service.dispose()
})
