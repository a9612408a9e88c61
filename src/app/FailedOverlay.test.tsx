import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { showDialog } from '@/shared/widgets/showDialog'
import { showPage } from '@/testing/startClient'

function Broken(): never {
  throw new Error('offline')
}

test('a dialog that cannot be shown says so and leaves the page usable', async () => {
  showPage(createContainer(), <button type="button">Go on</button>)
  expect(await showDialog(<Broken />)).toBeUndefined()
  await expect.element(page.getByText('网络错误，请稍后重试')).toBeVisible()
  await page.getByRole('button', { name: 'Go on' }).click()
})
