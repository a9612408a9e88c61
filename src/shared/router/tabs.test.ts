import { expect, test } from 'vitest'
import { isTabShown, Tab, tabInstead } from './tabs'

const all = { hasCustomPortal: true, showDiscover: true, showMomentTab: true }
const none = { hasCustomPortal: false, showDiscover: false, showMomentTab: false }

test('only the web site’s tab waits for the settings', () => {
  const shown = Object.values(Tab).filter((tab) => isTabShown(tab, undefined))
  expect(shown).toEqual([Tab.chats, Tab.contacts, Tab.discover, Tab.settings, Tab.circle])
})

test.each([
  ['circle', all, undefined],
  ['circle', { ...all, showMomentTab: false }, Tab.discover],
  ['circle', none, Tab.chats],
  ['portal', { ...all, hasCustomPortal: false }, Tab.discover],
  ['discover', { ...all, showDiscover: false }, Tab.chats],
  ['settings', none, undefined],
  ['portal', undefined, undefined],
] as const)('the tab %s under %j is left for %s', (tab, settings, target) => {
  expect(tabInstead(Tab[tab], settings)).toBe(target)
})
