import { expect, onTestFinished, test } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { followKeyboard } from '@/platform/followKeyboard'
import { showPage } from '@/testing/startClient'
import { Page } from './Page'

test('a field that the keyboard would cover comes into view', async () => {
  const { virtualKeyboard } = navigator as unknown as { virtualKeyboard: EventTarget }
  const boundingRect = new DOMRect(0, 544, 390, 300)
  Object.defineProperty(virtualKeyboard, 'boundingRect', { value: boundingRect })
  onTestFinished(followKeyboard())
  onTestFinished(() => document.documentElement.removeAttribute('style'))
  showPage(
    createContainer(),
    <Page>
      <div style={{ height: 700 }} />
      <input aria-label="Name" />
      <div style={{ height: 700 }} />
    </Page>,
  )
  const field = page.getByLabelText('Name')
  await field.click()
  virtualKeyboard.dispatchEvent(new Event('geometrychange'))
  expect(field.element().getBoundingClientRect().bottom).toBeLessThanOrEqual(544)
})
