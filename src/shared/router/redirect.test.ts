import { describe, expect, test } from 'vitest'
import { redirect, type Situation } from './redirect'
import { linkedLocation, locationFor, matchLocation, matchWithParents } from './routeTable'

const features = {
  register: true,
  wallet: true,
  discover: true,
  momentsTab: true,
  membership: true,
}
const situations = {
  starting: { status: 'initial' },
  loading: { status: 'loading' },
  out: { status: 'unauthenticated' },
  in: { status: 'authenticated' },
  noPhone: { status: 'authenticated', phone: ' ', phoneRequired: true },
  demanded: { status: 'authenticated', phoneDemanded: true },
  bareOut: {
    status: 'unauthenticated',
    features: {
      register: false,
      wallet: false,
      discover: false,
      momentsTab: false,
      membership: false,
    },
  },
  bareIn: {
    status: 'authenticated',
    features: {
      register: false,
      wallet: false,
      discover: false,
      momentsTab: false,
      membership: false,
    },
  },
} satisfies Record<string, Partial<Situation>>

test.each<[keyof typeof situations, string, string | undefined]>([
  ['starting', '/', undefined],
  ['starting', '/chat/42', '/'],
  ['loading', '/chat/42', '/'],
  ['loading', '/login', undefined],
  ['out', '/', undefined],
  ['out', '/register', undefined],
  ['out', '/forgot-password', undefined],
  ['out', '/settings', '/login'],
  ['in', '/settings', undefined],
  ['in', '/login', '/home'],
  ['in', '/forgot-password', '/home'],
  ['in', '/bind-phone', '/home'],
  ['noPhone', '/settings', '/bind-phone'],
  ['noPhone', '/login', '/bind-phone'],
  ['noPhone', '/bind-phone', undefined],
  ['demanded', '/bind-phone', undefined],
  ['demanded', '/settings', undefined],
  ['bareOut', '/register', '/login'],
  ['bareIn', '/register', '/home'],
  ['bareIn', '/wallet', '/home'],
  ['bareIn', '/wallet/transactions', undefined],
  ['bareIn', '/discover', '/home'],
  ['bareIn', '/discover/square', '/home'],
  ['bareIn', '/circle', '/home'],
  ['bareIn', '/membership', '/home'],
])('%s at %s goes to %s', (situation, path, target) => {
  const full: Situation = {
    phone: '',
    phoneRequired: false,
    features,
    ...situations[situation],
  }
  expect(redirect(path, full)).toBe(target)
})

describe('locations', () => {
  test('an id cannot lead to another page', () => {
    const location = locationFor(
      'chatDetail',
      { chatId: '../wallet?x=/' },
      { name: 'A & B', avatar: null },
    )
    expect(location).toBe('/chat/..%2Fwallet%3Fx%3D%2F?name=A+%26+B')
    expect(matchLocation(location)).toMatchObject({
      name: 'chatDetail',
      params: { chatId: '../wallet?x=/' },
      query: { name: 'A & B' },
    })
  })

  test.each([
    ['/meeting/7?chat_id=1', '/home'],
    ['/call', '/home'],
    ['/scan', '/home'],
    ['/chat/7', '/chat/7'],
  ])('a link to %s opens %s', (link, location) => {
    expect(linkedLocation(link)).toBe(location)
  })

  test('a page opened by itself has its parents below', () => {
    const names = matchWithParents(matchLocation('/wallet/recharge')!).map((match) => match.name)
    expect(names).toEqual(['wallet', 'recharge'])
  })

  test.each(['/nowhere', '/chat/', '/chat/%E0%A4%A', '/chat/1/2'])('%s is no page', (location) => {
    expect(matchLocation(location)).toBeUndefined()
  })
})
