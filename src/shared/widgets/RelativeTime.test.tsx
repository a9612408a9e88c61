import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { timeAgo } from '@/domain/moments/timeAgo'
import { showPage } from '@/testing/startClient'
import { RelativeTime } from './RelativeTime'

const MINUTE_MS = 60_000

beforeEach(() => vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] }))
afterEach(() => vi.useRealTimers())

test('"just now" does not stand there for hours', async () => {
  showPage(createContainer(), <RelativeTime time={new Date()} words={timeAgo} />)
  await expect.element(page.getByText('刚刚')).toBeVisible()
  vi.advanceTimersByTime(3 * MINUTE_MS)
  await expect.element(page.getByText(/^[23]分钟前$/)).toBeVisible()
})
