import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { openPhone } from './browser'
import { openTalk } from './openTalk'
import { signIn } from './signIn'

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last()

/** What the user can move, from the top. */
const order = (page: Page, tab: string) =>
  page
    .getByRole('region', { name: tab, exact: true })
    .getByRole('button', { name: /^移动/ })
    .evaluateAll((handles) => handles.map(({ ariaLabel }) => ariaLabel?.replace('移动: ', '')))

async function makeSticker(page: Page, height: number): Promise<void> {
  const dialog = page.waitForEvent('filechooser')
  await button(page, '从相册制作').tap()
  const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 100, height } })
  await (await dialog).setFiles([{ name: 'a.png', mimeType: 'image/png', buffer }])
}

async function drag(page: Page, name: string, onto: string): Promise<void> {
  // It waits until the list stands still.
  await button(page, `移动: ${name}`).hover()
  const { x, y, height } = (await button(page, `移动: ${onto}`).boundingBox())!
  await page.mouse.down()
  await page.mouse.move(x, y + height / 2, { steps: 5 })
  await page.mouse.up()
}

test('a sticker is made, put first and sent; packs stand in the same order on the next device', async () => {
  const { alice, bob, user, standIn } = await openTalk()
  await button(alice, '表情').tap()
  await button(alice, '我的表情').tap()
  await button(alice, '移除: 动态笑脸').tap()
  await button(alice, '商店').tap()
  await button(alice, '添加: 动态笑脸').tap()
  await button(alice, '我的表情').tap()
  await drag(alice, '动态爱心', '动态动物')
  const packs = ['动态爱心', '动态动物', '动态自然', '动态手势', '动态笑脸']
  await expect.poll(() => order(alice, '我的表情')).toEqual(packs)

  await button(alice, '制作表情').tap()
  await makeSticker(alice, 50)
  await makeSticker(alice, 200)
  const stickers = async () => {
    const kept = await standIn
      .as(user)
      .get<{ custom_emojis?: { id: string }[] }>('/user/emoji-store')
    return kept.custom_emojis?.map(({ id }) => id)
  }
  await expect.poll(stickers).toHaveLength(2)
  const [tall, flat] = (await stickers())!
  await drag(alice, '自定义表情 2', '自定义表情 1')
  await expect.poll(stickers).toEqual([flat, tall])

  await button(alice, '返回').tap()
  await button(alice, '收藏').tap()
  await button(alice, '自定义表情, 已收藏').tap()
  const picture = bob.getByRole('log', { name: '消息' }).locator('[data-row] img').last()
  await expect
    .poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth))
    .toBe(100)

  const tablet = await openPhone()
  await signIn(tablet, user.username, user.password)
  await tablet.getByRole('button', { name: 'Bob' }).click()
  await button(tablet, '表情').tap()
  await button(tablet, '我的表情').tap()
  await expect.poll(() => order(tablet, '我的表情')).toEqual(packs)
})
