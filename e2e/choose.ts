import type { Locator, Page } from 'playwright'

/** Holds a finger on the message until its menu opens, and takes an entry. */
export async function choose(page: Page, message: Locator, action: string): Promise<void> {
  await message.scrollIntoViewIfNeeded()
  const box = await message.boundingBox()
  if (!box) throw new Error('The message is not there')
  const finger = await page.context().newCDPSession(page)
  const touchPoints = [{ x: box.x + 8, y: box.y + 8 }]
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  const entry = page.getByRole('button', { name: action, exact: true })
  await entry.waitFor()
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await entry.click()
}
