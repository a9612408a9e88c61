/*
 * Checks that `renew` swaps the methods of a nested object while keeping its identity and data.
 * Ben is added beforehand, so the greeting proves that the new method reads the old list.
 */
import { expect, test } from 'vitest'
import { renew } from './renew'

class OldUsers {
  names = ['Ann']
  greeting() {
    return 'Hi'
  }
}

class NewUsers {
  names = ['Ann']
  titles = new Map([['Ann', 'Dr']])
  greeting() {
    return `Hello, ${this.names.join(' and ')}`
  }
}

test('changed code goes on with what the server knows', () => {
  const users = new OldUsers()
  const server = { users }
  users.names.push('Ben')
  renew(server, { users: new NewUsers(), chats: new Set() })
  expect(server.users).toBe(users)
  expect(users.greeting()).toBe('Hello, Ann and Ben')
  expect(server).toMatchObject({ users: { titles: new Map([['Ann', 'Dr']]) }, chats: new Set() })
})
