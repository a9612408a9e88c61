import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { ChatDetailPage } from '@/features/conversation/ChatDetailPage'
import { showPage, signedInContainer } from '@/testing/startClient'
import { standIn } from '../../../server/testing/standIn'
import { TransactionListPage } from './TransactionListPage'

afterEach(() => standIn.reset())

test('whoever reads down to where the ledger failed to go on can have the rest', async () => {
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  const chat_id = await standIn.openChat({ members: [ann, ben] })
  await standIn.wallet(ann, { pin: '135790' })
  for (let number = 1; number <= 40; number++) {
    const payment = { request_id: `${number}`, pay_password: '135790', remark: `Tea ${number}` }
    const transfer = { chat_id, receiver_id: ben.uuid, amount: 1, ...payment }
    await standIn.as(ann).post('/wallet/v2/transfer/send', transfer)
  }
  const query = { page: '2' }
  await standIn.fault({ user: ann, path: '/wallet/transactions', query, refuse: { code: 500 } })
  showPage(await signedInContainer(ann), <TransactionListPage />)
  const entry = (number: number) => page.getByText(`Tea ${number}`, { exact: true })
  await expect.element(entry(40)).toBeVisible()
  const rows = page.getByRole('article')
  const readOn = () => {
    rows.elements().at(-1)?.scrollIntoView()
    return page.getByText(/Tea/).elements().at(-1)?.textContent
  }
  await expect.poll(readOn).toBe('Tea 11')
  // Only what is near is drawn.
  expect(entry(40).query()).toBeNull()
  const retry = page.getByRole('button', { name: '账单加载失败，点击重试' })
  await expect.element(retry).toBeInViewport()
  await retry.click()
  await expect.poll(readOn).toBe('Tea 1')
  await expect.element(page.getByText('支出 ¥40.00')).toBeInViewport()
})

test('a red packet that runs out can be opened no more, and the rest of it is back', async () => {
  const [ann, ben, eve] = [
    await standIn.newUser(),
    await standIn.newUser(),
    await standIn.newUser(),
  ]
  const chat = await standIn.openChat({ members: [ann, ben, eve], type: 'group', name: 'Tea' })
  await standIn.wallet(ann, { pin: '135790' })
  const packet = { chat_id: chat, type: 'normal', total_amount: 9, total_count: 3, message: 'Tea' }
  const payment = { request_id: 'tea', pay_password: '135790' }
  const { id } = await standIn
    .as(ann)
    .post<{ id: string }>('/wallet/v2/red-packet/send', { ...packet, ...payment })
  await standIn.as(ben).post(`/wallet/v2/red-packet/${id}/claim`)
  await standIn.wallet(ann, { isExpired: true })

  const container = await signedInContainer(ann)
  showPage(container, <ChatDetailPage chatId={chat} name="Tea" chatType="group" />)
  await page.getByRole('button', { name: /已过期/ }).click()
  await expect.element(page.getByText('1/3')).toBeVisible()
  await expect.element(page.getByRole('button', { name: '开' })).not.toBeInTheDocument()
  showPage(container, <TransactionListPage />)
  await expect.element(page.getByRole('article').first()).toHaveTextContent('退款+6.00')
})
