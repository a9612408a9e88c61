import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { connectedContainer, showPage } from '@/testing/startClient'
import { standIn } from '../../../server/testing/standIn'
import { MyMomentsPage } from './MyMomentsPage'

const button = (name: string) => page.getByRole('button', { name, exact: true })

test('own moments are deleted once the server has done it, and a failed load does not read as none', async () => {
  const ann = await standIn.newUser({ nickname: 'Ann' })
  await standIn.postMoments(ann, ['My hut', 'My boat'])
  const container = await connectedContainer(ann)
  await standIn.fault({ path: '/moment/my/moments', refuse: { code: 400 } })
  showPage(container, <MyMomentsPage />)
  await button('重试').click()

  const card = page.getByRole('article').filter({ hasText: 'My hut' })
  const remove = async () => {
    await card.getByRole('button', { name: '删除' }).click()
    await page.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  }
  await standIn.fault({
    path: '/moment/*',
    method: 'DELETE',
    refuse: { code: 500, message: 'Busy' },
  })
  await remove()
  await expect.element(page.getByText('Busy')).toBeVisible()
  await expect.element(card).toBeVisible()
  await remove()
  await expect.element(card).not.toBeInTheDocument()
  await expect.element(page.getByText('My boat')).toBeVisible()
})
