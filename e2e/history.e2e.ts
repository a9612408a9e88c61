import { test } from 'vitest'
import { standInAt } from '../server/testing/standIn'
import { address } from './browser'
import { newPerson } from './newPerson'

test('a conversation of 10,000 messages opens at its end, scrolls far back and returns', async () => {
  const standIn = standInAt(address())
  const friend = await standIn.newUser({ nickname: 'Finn' })
  const { user, phone } = await newPerson('Greta')
  const chat = await standIn.openChat({ members: [user, friend] })
  await standIn.seedMessages(chat, { count: 10_000 })
  await standIn.as(friend).say(chat, 'The newest of all')

  await phone.locator('[data-page=chats]').getByText('Finn', { exact: true }).click()
  const messages = phone.getByRole('log')
  const newest = messages.getByText('The newest of all')
  await newest.waitFor()

  const { x, y, width, height } = (await messages.boundingBox())!
  await phone.mouse.move(x + width / 2, y + height / 2)
  const back = phone.getByRole('button', { name: '回到底部' })
  for (let turn = 0; turn < 12; turn++) {
    await phone.mouse.wheel(0, -2_500)
    // The view never stays empty. Leaps as long as these are drawn a moment late.
    await phone.waitForFunction(isRowAt, [x + width / 2, y + height / 2], { timeout: 3_000 })
  }
  await back.click()
  await newest.waitFor()
})

function isRowAt([x = 0, y = 0]: number[]): boolean {
  return document.elementFromPoint(x, y)?.closest('[data-row]') != null
}
