import { expect, test, vi } from 'vitest'
import { StackNavigator } from './StackNavigator'

const drawnBy = (navigator: StackNavigator) =>
  navigator.pages().map(({ page, phase, covered }) => `${page} ${covered ? 'covered' : phase}`)

test('the logo hides what lies below until the first page has faded in', async () => {
  vi.useFakeTimers()
  const navigator = new StackNavigator()
  navigator.setPages([{ page: 'logo', staysBelow: true }])
  navigator.setPages([{ page: 'inbox' }, { page: 'chat' }])
  expect(drawnBy(navigator)).toEqual(['inbox covered', 'logo replaced', 'chat entering'])
  expect(navigator.depth).toBe(2)

  await vi.runAllTimersAsync()
  expect(drawnBy(navigator)).toEqual(['inbox covered', 'chat shown'])
  vi.useRealTimers()
})
