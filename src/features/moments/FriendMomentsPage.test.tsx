import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { momentProvider } from '@/domain/moments/momentProvider'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn } from '../../../server/testing/standIn'
import { FriendMomentsRow } from './FriendMomentsRow'

test('the row leads to all moments of a friend, page by page', async () => {
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser({ nickname: 'Ben' })]
  const texts = Array.from({ length: 21 }, (_, index) => `Day ${index + 1}!`)
  await standIn.postMoments(ben, texts)
  showPage(await signedInContainer(ann), <FriendMomentsRow userId={String(ben.id)} name="Ben" />)

  await page.getByRole('button', { name: '朋友圈' }).click()
  await expect.element(page.getByRole('heading', { name: 'Ben · 朋友圈' })).toBeVisible()
  await expect.element(page.getByText('Day 21!')).toBeVisible()
  await expect.element(page.getByText('Day 1!', { exact: true })).not.toBeInTheDocument()

  const secondPage = { path: '/moment/list', query: { page: '2' } }
  await standIn.fault({ user: ann, ...secondPage, refuse: { code: 400 } })
  await page.getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '加载失败 · 重试' }).click()
  await expect.element(page.getByText('Day 1!', { exact: true })).toBeVisible()
})

test('the row shows no pictures of what the user has hidden meanwhile', async () => {
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  await standIn.postMoments(ben, ['The hut'], ['/uploads/images/photo0.png'])
  const container = await signedInContainer(ann)
  showPage(container, <FriendMomentsRow userId={String(ben.id)} name="Ben" />)
  const pictures = () => document.querySelectorAll('img').length
  await expect.poll(pictures).toBe(1)
  await container.notifier(momentProvider).blockUser(String(ben.id))
  await expect.poll(pictures).toBe(0)
})
