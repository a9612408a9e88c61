import { expect, test } from 'vitest'

test('an engine of iOS 16 gets what it lacks', async () => {
  Object.assign(AbortSignal, { any: undefined })
  Object.assign(URL, { canParse: undefined })
  Object.assign(Element.prototype, { checkVisibility: undefined })
  await import('./olderEngines')

  const [first, second] = [new AbortController(), new AbortController()]
  const either = AbortSignal.any([first.signal, second.signal])
  expect(either.aborted).toBe(false)
  second.abort('enough')
  first.abort('too late')
  expect(either.reason).toBe('enough')
  expect(AbortSignal.any([new AbortController().signal, second.signal]).reason).toBe('enough')

  expect(URL.canParse('/a', 'https://brindo.test')).toBe(true)
  expect(URL.canParse('/a')).toBe(false)

  expect(document.body.checkVisibility()).toBe(true)
  expect(document.head.checkVisibility()).toBe(false)
})
