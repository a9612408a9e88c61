import { test } from 'vitest'
import { standInAt } from '../server/testing/standIn'
import { address, openPhone } from './browser'
import { signIn } from './signIn'

test('a second window takes over from the first one, and back', async () => {
  const user = await standInAt(address()).newUser({ nickname: 'Una One' })
  const first = await openPhone()
  await signIn(first, user.username, user.password)
  await first.getByRole('button', { name: '我', exact: true }).waitFor()
  await first.reload()
  await first.getByRole('button', { name: '我', exact: true }).waitFor()

  const second = await first.context().newPage()
  await second.goto(address())
  await second.getByText('Brindo 已在另一个窗口中打开').waitFor()
  await second.getByRole('button', { name: '在此使用' }).tap()
  await second.getByRole('button', { name: '我', exact: true }).waitFor()

  await first.getByRole('button', { name: '在此使用' }).tap()
  await first.getByRole('button', { name: '我', exact: true }).waitFor()
  await second.getByText('Brindo 已在另一个窗口中打开').waitFor()
})
