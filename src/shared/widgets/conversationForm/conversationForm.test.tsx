import { expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { showPage } from '@/testing/startClient'
import { ConversationPeopleStrip } from './ConversationPeopleStrip'
import { ConversationPersonTile } from './ConversationPersonTile'
import { FormField } from './FormField'
import { showConversationTextEditor } from './showConversationTextEditor'

const labels = { title: 'Name', hint: 'A name', cancelLabel: 'Cancel', confirmLabel: 'Save' }
const field = page.getByRole('textbox', { name: 'A name' })
const save = page.getByRole('button', { name: 'Save' })

test('a text that must not be empty is answered without the spaces around it', async () => {
  showPage(createContainer(), null)
  const answer = showConversationTextEditor({ ...labels, initialValue: '  ', allowEmpty: false })
  await expect.element(field).toHaveFocus()
  await expect.element(save).toBeDisabled()
  await userEvent.keyboard('Ann  ')
  await expect.element(save).toBeEnabled()
  await userEvent.keyboard('{Enter}')
  expect(await answer).toBe('Ann')
})

test('an emptied text differs from a cancelled edit', async () => {
  showPage(createContainer(), null)
  const emptied = showConversationTextEditor({ ...labels, initialValue: 'Ann' })
  await field.fill('')
  await save.click()
  expect(await emptied).toBe('')

  const cancelled = showConversationTextEditor({ ...labels, initialValue: 'Ann' })
  await page.getByRole('button', { name: 'Cancel' }).click()
  expect(await cancelled).toBeUndefined()
})

test('lines are written with the enter key, up to the limit', async () => {
  showPage(createContainer(), null)
  const editing = { ...labels, initialValue: 'a', multiline: true, maxLength: 3 }
  const answer = showConversationTextEditor(editing)
  await expect.element(field).toHaveFocus()
  await userEvent.keyboard('{Enter}bc')
  await expect.element(page.getByText('3/3')).toBeVisible()
  await save.click()
  expect(await answer).toBe('a\nb')
})

test('a field grows from three lines to six, also where the engine does not do it', async () => {
  vi.spyOn(CSS, 'supports').mockReturnValue(false)
  onTestFinished(() => void vi.restoreAllMocks())
  const shown: number[] = []
  for (const written of [1, 3, 5, 9]) {
    const value = Array(written).fill('a').join('\n')
    showPage(
      createContainer(),
      <FormField key={written} hint="A name" value={value} onChange={() => {}} multiline />,
    )
    await expect.element(field).toHaveValue(value)
    const element = field.element() as HTMLElement
    element.style.setProperty('field-sizing', 'fixed')
    const { height, lineHeight } = getComputedStyle(element)
    shown.push(Math.round(Number.parseFloat(height) / Number.parseFloat(lineHeight)))
  }
  expect(shown).toEqual([3, 3, 5, 6])
})

test('seven people stand in two lines, five in the first', async () => {
  const people = [...'abcdefg'].map((name) => (
    <ConversationPersonTile key={name} name={name} leading={null} onTap={() => {}} />
  ))
  showPage(createContainer(), <ConversationPeopleStrip>{people}</ConversationPeopleStrip>)
  await expect.element(page.getByText('g')).toBeVisible()
  const tops = page
    .getByRole('button')
    .elements()
    .map((tile) => tile.getBoundingClientRect().top)
  expect(tops.filter((top) => top === tops[0])).toHaveLength(5)
  expect(new Set(tops).size).toBe(2)
})
