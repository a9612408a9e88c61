import type { Page } from 'playwright'

/** Holds a finger on the button for a second of sound. */
export async function speak(page: Page): Promise<void> {
  const box = await page.getByRole('button', { name: '按住说话' }).boundingBox()
  if (!box) throw new Error('There is no button to hold')
  const finger = await page.context().newCDPSession(page)
  const touchPoints = [{ x: box.x + box.width / 2, y: box.y + box.height / 2 }]
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  await page.getByRole('timer').getByText('00:01').waitFor()
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}
