import type { Page } from 'playwright'
import { expect, test } from 'vitest'
import { standInAt } from '../server/testing/standIn'
import { address, openPhone } from './browser'
import { newPerson } from './newPerson'
import { signIn } from './signIn'

/** @param name the beginning of what the row says, as a pattern */
const rowOf = (page: Page, name: string) =>
  page.locator('[data-page=chats]').getByRole('button', { name: new RegExp(`^${name}(?!\\d)`) })

const topOf = async (page: Page, name: string) => (await rowOf(page, name).boundingBox())?.y ?? 0

/** Moves a finger over the row, a little at a time; half-way something else may happen. */
async function slide(
  page: Page,
  name: string,
  across: number,
  meanwhile?: () => Promise<void>,
): Promise<void> {
  const box = await rowOf(page, name).boundingBox()
  if (!box) throw new Error(`${name} is not there`)
  const [x, y] = [box.x + box.width * 0.8, box.y + box.height / 2]
  const finger = await page.context().newCDPSession(page)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] })
  for (let step = 1; step <= 10; step++) {
    const touchPoints = [{ x: x + (across * step) / 10, y }]
    await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints })
    if (step === 5) await meanwhile?.()
  }
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('a row is slid on while a new message brings another one to its place', async () => {
  const standIn = standInAt(address())
  const { user, phone } = await newPerson('Nora')
  const pia = await standIn.newUser({ nickname: 'Pia' })
  const quinn = await standIn.newUser({ nickname: 'Quinn' })
  const chat = await standIn.openChat({ members: [user, pia] })
  await standIn.as(pia).say(chat, 'Hello')
  await standIn.as(quinn).say(await standIn.openChat({ members: [user, quinn] }), 'Hello')
  await rowOf(phone, 'Quinn').waitFor()
  const place = await topOf(phone, 'Quinn')
  await slide(phone, 'Quinn', -200, async () => {
    await standIn.as(pia).say(chat, 'Here I am again')
    await expect.poll(() => topOf(phone, 'Pia')).toBe(place)
  })
  await phone.getByRole('button', { name: '置顶' }).tap()
  await expect.poll(() => topOf(phone, 'Quinn')).toBe(place)
})

test('among 500 conversations, rows are slid to pin, mute and delete them, and nothing jumps', async () => {
  const standIn = standInAt(address())
  const nora = await standIn.newUser({ nickname: 'Nora' })
  const pia = await standIn.newUser({ nickname: 'Pia' })
  const chat = await standIn.openChat({ members: [nora, pia] })
  await standIn.seedMessages(chat, { messages: [{ text: 'Long ago', minutesAgo: 10_000 }] })
  await standIn.seedChats(nora, 500)

  const phone = await openPhone()
  await signIn(phone, nora.username, nora.password)
  await slide(phone, 'Friend 3', -200)
  await phone.getByRole('button', { name: '置顶' }).tap()
  await rowOf(phone, 'Friend 3.*已置顶').waitFor()
  expect(await topOf(phone, 'Friend 3')).toBeLessThan(await topOf(phone, 'Friend 1'))
  await slide(phone, 'Friend 4', -200)
  await phone.getByRole('button', { name: '静音' }).tap()
  await rowOf(phone, 'Friend 4.*已静音').waitFor()
  await slide(phone, 'Friend 5', -200)
  await phone.getByRole('button', { name: '删除' }).tap()
  await phone.getByRole('button', { name: '删除' }).tap()
  await rowOf(phone, 'Friend 5').waitFor({ state: 'detached' })

  // Somebody reads further down while the last conversation of all comes to the top.
  await rowOf(phone, 'Friend 1').hover()
  await phone.mouse.wheel(0, 250 * 72)
  await rowOf(phone, 'Friend 250').hover()
  const place = await topOf(phone, 'Friend 250')
  await standIn.as(pia).say(chat, 'Here I am again')
  // With two announcements that nobody has read.
  await phone
    .getByRole('navigation')
    .getByRole('button', { name: /消息.*3 条未读/ })
    .waitFor()
  expect(await topOf(phone, 'Friend 250')).toBe(place)

  await rowOf(phone, 'Friend 250').tap()
  const field = phone.getByRole('textbox', { name: '消息' })
  await field.waitFor()
  // Safari shows nothing new while a further one loads.
  expect(await phone.locator('link[rel=stylesheet]').count()).toBe(1)
  await phone.goBack()
  await field.waitFor({ state: 'detached' })
  expect(await topOf(phone, 'Friend 250')).toBe(place)
})
