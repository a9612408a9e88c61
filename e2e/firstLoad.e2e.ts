import { expect, test } from 'vitest'
import { openPhone } from './browser'

/** Bytes on the way. The smallest library that a vendor of calls needs is larger. */
const FIRST_LOAD_LIMIT = 200_000

test('the client shows its first page without the code that only calls need', async () => {
  const page = await openPhone()
  await page.getByRole('button', { name: '登录', exact: true }).waitFor()
  const size = await page.evaluate(() => {
    const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    const code = files.filter(({ name }) => name.endsWith('.js'))
    return code.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0)
  })
  expect(size).toBeGreaterThan(0)
  expect(size).toBeLessThan(FIRST_LOAD_LIMIT)
})
