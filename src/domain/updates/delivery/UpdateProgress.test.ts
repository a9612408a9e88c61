import { afterEach, expect, test, vi } from 'vitest'
import type { HotUpdateProgress } from '../HotUpdateSdkAdapter'
import { UpdateProgress } from './UpdateProgress'

afterEach(() => void vi.useRealTimers())

test('people see a steady rate of what the network brings', () => {
  vi.useFakeTimers()
  const told: HotUpdateProgress[] = []
  const progress = new UpdateProgress((report) => told.push(report))
  const receive = (received: number, after: number) => {
    vi.advanceTimersByTime(after)
    progress.receive(received, 10_000)
  }
  receive(0, 0)
  receive(100, 100)
  receive(600, 100)
  progress.reuse(1000)
  receive(2536, 800)
  receive(9000, 100)
  receive(10_000, 10)
  expect(told.map(({ receivedBytes, speedLabel }) => [receivedBytes, speedLabel])).toEqual([
    [0, ''],
    [600, ''],
    [2536, '1.5 KB/s'],
    [10_000, ''],
  ])
})
