import { expect, test } from 'vitest'
import { ChatCountdown } from './ChatCountdown'

const countdown = (seconds: string, color: string, title: string) =>
  ChatCountdown.tryParse(`[倒计时 · ${seconds}秒 · ${color}] ${title}`)

test('a countdown is read only in its exact form', () => {
  expect(countdown('60', '红金', '开会')).toEqual({ title: '开会', seconds: 60, color: 'red' })
  expect(countdown('86400', '蓝色', '👨‍👩‍👧‍👦'.repeat(30))?.color).toBe('blue')
  expect([
    countdown('86401', '红金', 'a'),
    countdown('060', '红金', 'a'),
    countdown('60', '黑色', 'a'),
    countdown('60', '红金', 'a '),
    countdown('60', '红金', 'a\u202eb'),
    countdown('60', '红金', 'a'.repeat(31)),
  ]).toEqual(Array(6).fill(undefined))
})
