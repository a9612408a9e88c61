import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ContactItem } from './ContactItem'
import { ContactPickingNotifier } from './contactPickingProvider'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const ben = new ContactItem({ id: '2', uuid: 'ben', name: 'Ben' })

/** The contact list of somebody who knows Ben; `isLoaded` when the device had it already. */
function contactList(isLoaded: boolean) {
  const list = {
    state: isLoaded ? [ben] : [],
    shouldRefresh: false,
    initialize: vi.fn(async () => {
      list.state = [ben]
    }),
    loadFromServer: vi.fn(async () => {}),
  }
  return list
}

test.each([
  { firstPick: 'ben', isLoaded: true, selected: ['ben'] },
  { firstPick: 'ben', isLoaded: false, selected: ['ben'] },
  { firstPick: 'cat', isLoaded: true, selected: [] },
])('who is picked from the start has to be a contact: %o', async (given) => {
  const { firstPick, isLoaded, selected } = given
  const picking = new ContactPickingNotifier(contactList(isLoaded), firstPick)
  expect(picking.state.isLoading).toBe(!isLoaded)
  await vi.runAllTimersAsync()
  expect(picking.state).toMatchObject({ selected, isLoading: false })
})

test('the list follows the search field once, when the typing pauses', async () => {
  const picking = new ContactPickingNotifier(contactList(true), undefined)
  const queries: string[] = []
  picking.attach(() => queries.push(picking.state.query))
  await vi.runAllTimersAsync()
  queries.length = 0
  for (const text of ['b', 'be', 'ben']) {
    void picking.search(text)
    await vi.advanceTimersByTimeAsync(100)
  }
  await vi.advanceTimersByTimeAsync(20)
  expect(queries).toEqual(['ben'])
})
