import { expect, test } from 'vitest'
import { MemberNamesShown } from './memberNamesShownProvider'

const KEY = 'group.nicknames.ann.hikers'

/** A store that can be full. */
function openStore(values: Record<string, boolean> = {}) {
  const store = {
    values,
    isFull: false,
    boolean: async (key: string) => values[key],
    set: async (key: string, value: unknown) => {
      if (store.isFull) throw new Error('No room left')
      values[key] = value === true
    },
  }
  return store
}

/** Until what was stored has been read. */
const loaded = () => new Promise((resolve) => setTimeout(resolve))

test('names are shown until the user switches them off, for this account and group', async () => {
  const store = openStore()
  const names = new MemberNamesShown(KEY, store)
  await loaded()
  expect(names.state).toBe(true)
  expect(await names.change(false)).toBe(true)
  const later = new MemberNamesShown(KEY, store)
  const others = new MemberNamesShown('group.nicknames.ben.hikers', store)
  await loaded()
  expect([later.state, others.state]).toEqual([false, true])
})

test('a choice made while the stored one is read holds', async () => {
  const store = openStore({ [KEY]: false })
  const names = new MemberNamesShown(KEY, store)
  void names.change(true)
  await loaded()
  expect([names.state, store.values[KEY]]).toEqual([true, true])
})

test('what cannot be stored is taken back, also after several quick changes', async () => {
  const store = openStore({ [KEY]: false })
  const names = new MemberNamesShown(KEY, store)
  await loaded()
  store.isFull = true
  const answers = await Promise.all([names.change(true), names.change(false), names.change(true)])
  expect(answers.at(-1)).toBe(false)
  expect(names.state).toBe(false)
})

test('nobody signed in changes nothing', async () => {
  const names = new MemberNamesShown('', openStore())
  expect([await names.change(false), names.state]).toEqual([false, true])
})
