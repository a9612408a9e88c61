import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { MediaDiskCache } from '@/domain/media/MediaDiskCache'
import { messageListProvider } from '@/domain/messages/messageListProvider'
import { aPhoto } from '@/testing/aPhoto'
import { connectedContainer, showPage } from '@/testing/startClient'
import { standIn } from '../../../../server/testing/standIn'
import { DataStoragePage } from './DataStoragePage'

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })

test('a cleared cache leaves alone what still has to be sent', async () => {
  const [ann, ben] = [await standIn.newUser(), await standIn.newUser()]
  const chatId = await standIn.openChat({ members: [ann, ben] })
  const container = await connectedContainer(ann)
  await MediaDiskCache.instance.clearAll()
  await MediaDiskCache.instance.putBytes('/seen.jpg', new Blob(['x'.repeat(2048)]))
  onTestFinished(container.listen(messageListProvider(chatId), () => {}))
  const list = container.notifier(messageListProvider(chatId))
  await list.initialize()
  list.outbox.isOnline = false
  await list.sendImageMessage((await aPhoto()).path, {})

  showPage(container, <DataStoragePage />)
  await button('清除缓存 2.0 KB').click()
  await button('清除').click()
  await expect.element(page.getByText('缓存已清除')).toBeVisible()
  await expect.element(button('清除缓存 0 B')).toBeVisible()
  list.outbox.isOnline = true
  void list.outbox.run()
  await vi.waitFor(() => expect(list.state[0]?.status).toBe('sent'))
})

test('what could not be cleared is not said to be', async () => {
  showPage(await connectedContainer(await standIn.newUser()), <DataStoragePage />)
  vi.spyOn(MediaDiskCache.instance, 'clearAll').mockResolvedValue(false)
  onTestFinished(() => void vi.restoreAllMocks())
  await button(/^媒体缓存 .* \/ 1.00 GB$/).click()
  await button('清除').click()
  await expect.element(page.getByText('清除失败，请重试')).toBeVisible()
})
