import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { createContainer } from '@/core/container/Container'
import { lazyView } from '@/shared/router/lazyView'
import { showPage } from '@/testing/startClient'
import { showDialog, showSheet } from './showDialog'

test.each([
  { name: 'dialog', show: showDialog },
  { name: 'sheet', show: showSheet },
])('a $name opens before its content, and bears its heading as name', async ({ show }) => {
  showPage(createContainer(), null)
  let loaded = () => {}
  const code = new Promise<void>((resolve) => {
    loaded = resolve
  })
  const Late = lazyView(async () => {
    await code
    return () => <h2>Here at last</h2>
  })
  void show(<Late />)
  await expect.element(page.getByRole('dialog')).toBeInTheDocument()
  loaded()
  await expect.element(page.getByRole('dialog', { name: 'Here at last' })).toBeVisible()
})
