import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { showPage } from '@/testing/startClient'
import { FailedPage } from './FailedPage'

test('whoever tries again sees at once that something is under way', async () => {
  showPage(createContainer(), <FailedPage onRetry={() => {}} />)
  const retry = page.getByRole('button', { name: '重试' })
  await retry.click()
  await expect.element(retry).not.toBeInTheDocument()
})
