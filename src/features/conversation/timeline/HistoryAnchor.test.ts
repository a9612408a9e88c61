import { expect, test } from 'vitest'
import { messageRow } from '@/testing/messageRow'
import { HistoryAnchor } from './HistoryAnchor'

test('counts what others have written since the user left the end', () => {
  const seen = [messageRow({ seq: 8 }), messageRow({ seq: 7 })]
  const later = new Date(Date.UTC(2026, 0, 2))
  const arrived = [
    messageRow({ seq: 11, isMe: true }),
    messageRow({ seq: 10, isDeleted: true }),
    messageRow({ seq: 9 }),
    messageRow({ id: 'unnumbered', seq: 0, isMe: false, createdAt: later }),
    messageRow({ id: 'late', seq: 3, createdAt: later }),
    { ...seen[0]!, seq: 12 },
  ]
  expect(new HistoryAnchor(seen).incoming([...arrived, ...seen])).toBe(2)
})
