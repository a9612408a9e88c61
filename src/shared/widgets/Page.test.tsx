import { expect, onTestFinished, test } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { followKeyboard } from '@/platform/followKeyboard'
import { rootNavigator } from '@/shared/router/StackNavigator'
import { showPage } from '@/testing/startClient'
import { Page } from './Page'

test('a field that the keyboard would cover comes into view', async () => {
  const boundingRect = new DOMRect(0, innerHeight - 300, innerWidth, 300)
  const virtualKeyboard = Object.assign(new EventTarget(), { boundingRect })
  Object.defineProperty(navigator, 'virtualKeyboard', {
    value: virtualKeyboard,
    configurable: true,
  })
  onTestFinished(() => void Reflect.deleteProperty(navigator, 'virtualKeyboard'))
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
  expect(field.element().getBoundingClientRect().bottom).toBeLessThanOrEqual(boundingRect.top)
})

test('a page that comes to the front has the focus: its heading, or what it gives it to', async () => {
  showPage(createContainer(), <Page title="Chats">Bob</Page>)
  await expect.element(page.getByRole('heading', { name: 'Chats' })).toHaveFocus()

  void rootNavigator.push(<Page title="Profile">Bob’s</Page>)
  await expect.element(page.getByRole('heading', { name: 'Profile' })).toHaveFocus()
  void rootNavigator.push(
    <Page title="Search">
      {/* biome-ignore lint/a11y/noAutofocus: as the pages for searching have it */}
      <input aria-label="Words" autoFocus />
    </Page>,
  )
  await expect.element(page.getByLabelText('Words')).toHaveFocus()
  rootNavigator.popToFirst()
  await expect.element(page.getByRole('heading', { name: 'Chats' })).toHaveFocus()
})
