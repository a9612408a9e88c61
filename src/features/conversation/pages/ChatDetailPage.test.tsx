import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { standIn } from '../../../../server/testing/standIn'
import { showPage, signedInContainer } from '../../../testing/startClient'
import { ChatDetailPage } from './ChatDetailPage'

test('what the other one writes appears, and what is written arrives', async () => {
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  const chat = await standIn.openChat({ members: [ann, ben] })
  showPage(
    await signedInContainer(ann),
    <ChatDetailPage chatId={chat} name="Ben" chatType="private" />,
  )

  await page.getByRole('textbox', { name: '消息' }).fill('Hello Ben')
  await page.getByRole('button', { name: '发送' }).click()
  await expect.element(page.getByText('Hello Ben')).toBeVisible()

  await standIn.as(ben).say(chat, 'Hello Ann')
  await expect.element(page.getByText('Hello Ann')).toBeVisible()
})
