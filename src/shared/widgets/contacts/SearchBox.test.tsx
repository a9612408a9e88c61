import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { showPage } from '@/testing/startClient'
import { SearchBox } from './SearchBox'

test.each([
  ['searches', { keyCode: 13 }, 1],
  ['chooses the characters of a composition', { keyCode: 229, isComposing: true }, 0],
  // As Safari tells it: the composition is over by then.
  ['has ended a composition', { keyCode: 229 }, 0],
])('Enter %s', async (_, pressed, searches) => {
  const search = vi.fn()
  showPage(createContainer(), <SearchBox value="ni" onChange={() => {}} onSubmit={search} />)
  const field = page.getByRole('searchbox')
  await expect.element(field).toBeVisible()
  const press = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, ...pressed })
  field.element().dispatchEvent(press)
  expect(search).toHaveBeenCalledTimes(searches)
})
