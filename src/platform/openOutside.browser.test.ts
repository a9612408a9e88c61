import { afterEach, expect, test, vi } from 'vitest'
import { openOutsideLater } from './openOutside'

afterEach(() => vi.restoreAllMocks())

test('an address that comes long after the tap opens with another one where the browser wants it', async () => {
  const open = vi.spyOn(window, 'open')
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()
  const askForTap = vi.fn(async () => true)

  const tab = { opener: window } as unknown as Window
  open.mockReturnValueOnce(tab)
  expect(await openOutsideLater('https://cashier.test/', askForTap)).toBe(true)
  expect(tab.opener).toBeNull()
  expect(askForTap).not.toHaveBeenCalled()

  open.mockReturnValue(null)
  expect(await openOutsideLater('https://cashier.test/', askForTap)).toBe(true)
  expect(click).toHaveBeenCalledOnce()

  askForTap.mockResolvedValueOnce(false)
  expect(await openOutsideLater('https://cashier.test/', askForTap)).toBe(false)
  expect(click).toHaveBeenCalledOnce()
})
