import { expect, onTestFinished, test, vi } from 'vitest'

test('unfinished work keeps nobody from using the client in another window', async () => {
  const page = new EventTarget()
  const isLeft = () => page.dispatchEvent(new Event('beforeunload', { cancelable: true }))
  const reload = vi.fn(isLeft)
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
  vi.stubGlobal('removeEventListener', page.removeEventListener.bind(page))
  vi.stubGlobal('location', { reload })
  onTestFinished(() => void vi.unstubAllGlobals())
  const { askBeforePageEnd, reloadWithoutAsking } = await import('./pageEnd')

  void askBeforePageEnd(new Promise(() => {}))
  expect(isLeft()).toBe(false)
  reloadWithoutAsking()
  expect(reload).toHaveReturnedWith(true)
})
