import { expect, test } from 'vitest'
import { User } from './User'

test('needs no more than an id', () => {
  const user = User.fromJson({ id: 7, uuid: 'ann', phone: null })
  expect(user).toMatchObject({ id: '7', uuid: 'ann', username: '', status: 1, phone: undefined })
  expect(Date.now() - user.createdAt.getTime()).toBeLessThan(1_000)
})

test.each([
  [' 123456 ', '123456'],
  [123456, '123456'],
  ['12345', ''],
  [undefined, ''],
])('shows the short id %s as "%s"', (short_id, shown) => {
  expect(User.fromJson({ short_id }).queshId).toBe(shown)
})

test('comes back from the store as it was', () => {
  const user = User.fromJson({
    id: '1',
    uuid: 'ann',
    avatar: '/uploads/a.png',
    last_seen: '2024-05-01T10:00:00Z',
    created_at: '2024-01-31T23:59:59.123456+08:00',
  })
  expect(user.lastSeen?.getTime()).toBe(Date.UTC(2024, 4, 1, 10))
  expect(User.fromJson(JSON.parse(JSON.stringify(user.toJson())))).toEqual(user)
})

test.each([{ status: '1' }, { last_seen: 'yesterday' }, { phone: 5 }])('%j is no user', (json) => {
  expect(() => User.fromJson(json)).toThrow()
})
