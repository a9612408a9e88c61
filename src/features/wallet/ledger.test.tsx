import { afterEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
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
  await expect.element(entry(11)).toBeInTheDocument()
  entry(11).element().scrollIntoView()
  const retry = page.getByRole('button', { name: '账单加载失败，点击重试' })
  await expect.element(retry).toBeInViewport()
  await retry.click()
  await expect.element(entry(1)).toBeInTheDocument()
  await expect.element(page.getByText('支出 ¥40.00')).toBeInViewport()
})
