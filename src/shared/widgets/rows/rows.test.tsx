import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { showPage } from '@/testing/startClient'
import { confirmSetting } from './confirmSetting'
import { PreferenceRow } from './PreferenceRow'
import { SwitchRow } from './SwitchRow'

test('a row with a switch reacts on its whole width, and is one control', async () => {
  const change = vi.fn()
  const preview = { title: 'Preview', subtitle: 'Show message text' }
  showPage(createContainer(), <SwitchRow {...preview} on={false} onChange={change} />)
  const row = page.getByRole('switch', { name: 'Preview', checked: false })
  await row.click({ position: { x: 5, y: 5 } })
  await row.click({ position: { x: 380, y: 5 } })
  await userEvent.keyboard(' ')
  expect(change.mock.calls).toEqual([[true], [true], [true]])
  expect(page.getByRole('button').elements()).toHaveLength(0)
})

test('what is not known cannot be switched', async () => {
  const change = vi.fn()
  showPage(createContainer(), <SwitchRow title="Mute" on={undefined} onChange={change} />)
  await page.getByRole('switch').click({ force: true })
  expect(change).not.toHaveBeenCalled()
})

test('a switch whose state comes late moves nothing below it', async () => {
  const words = { title: 'Search', subtitle: 'When off, others cannot find you by short ID' }
  const rows = [undefined, true].map((on) => (
    <SwitchRow key={`${on}`} {...words} on={on} onChange={() => {}} />
  ))
  showPage(createContainer(), rows)
  await expect.element(page.getByText('…')).toBeVisible()
  const [unknown, known] = page.getByRole('switch').elements()
  expect(unknown?.clientHeight).toBe(known?.clientHeight)
})

test('a short title leaves its room to a long value, which ends after two lines', async () => {
  const value = 'Everybody who likes mountains '.repeat(9)
  showPage(createContainer(), <PreferenceRow title="Name" value={value} onTap={() => {}} />)
  const shown = await page.getByText('Everybody').findElement()
  const { width, height } = shown.getBoundingClientRect()
  expect([width > 240, height < 45]).toEqual([true, true])
})

test.each([
  ['Delete', true],
  ['取消', false],
])('"%s" answers %s', async (button, answer) => {
  showPage(createContainer(), null)
  const question = { title: 'Delete?', message: 'For good.', confirmLabel: 'Delete' }
  const asked = confirmSetting({ ...question, destructive: true })
  await page.getByRole('button', { name: button }).click()
  expect(await asked).toBe(answer)
})
