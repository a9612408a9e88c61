import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { showPage } from '@/testing/startClient'
import { AppBar } from './AppBar'

test('a long title takes the room of a button that is not there', async () => {
  const actions = <button type="button">Log out</button>
  showPage(
    createContainer(),
    <AppBar leading="none" title={'Long '.repeat(40)} actions={actions} />,
  )
  const title = (await page.getByRole('heading').findElement()).getBoundingClientRect()
  expect(title.left).toBeLessThan(20)
  expect(title.right).toBeLessThanOrEqual(
    page.getByRole('button').element().getBoundingClientRect().left,
  )
})
