import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Deferred } from '@/core/utils/Deferred'
import { ReadReports } from './ReadReports'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('the server hears once of all that was read, and the conversation stays until it has', async () => {
  const report = vi.fn(async () => ({ code: 0, message: '' }))
  report.mockResolvedValueOnce({ code: -1, message: '' })
  const release = vi.fn()
  const reads = new ReadReports(report, () => release)
  for (const seq of [5, 7, 6]) reads.add(seq)
  await reads.flush()
  expect(release).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(report.mock.calls).toEqual([[7], [7]])
  expect(release).toHaveBeenCalledOnce()
})

test('a report that fails after a later one has arrived holds nothing', async () => {
  const failed = new Deferred<{ code: number; message: string }>()
  const report = vi.fn(async () => ({ code: 0, message: '' }))
  report.mockReturnValueOnce(failed.promise)
  const release = vi.fn()
  const reads = new ReadReports(report, () => release)
  reads.add(1)
  const first = reads.flush()
  reads.add(2)
  await reads.flush()
  failed.resolve({ code: -1, message: '' })
  await first
  await vi.advanceTimersByTimeAsync(60_000)
  expect(release).toHaveBeenCalledOnce()
})
