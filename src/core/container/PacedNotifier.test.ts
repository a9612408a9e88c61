import { expect, onTestFinished, test, vi } from 'vitest'
import { createContainer } from './Container'
import { PacedNotifier } from './PacedNotifier'
import { notifierProvider } from './provider'

class Counter extends PacedNotifier<number> {
  hear = (count: number) => this.paced(() => this.publish(count))
}
const counterProvider = notifierProvider(() => new Counter(0))

test('changes that come faster than five a second are told together, those of the user at once', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const container = createContainer()
  const counter = container.notifier(counterProvider)
  const told: number[] = []
  container.listen(counterProvider, (count) => told.push(count))

  for (const count of [1, 2, 3]) await counter.hear(count)
  expect(container.read(counterProvider)).toBe(3)
  expect(told).toEqual([1])
  vi.advanceTimersByTime(200)
  expect(told).toEqual([1, 3])

  await counter.hear(4)
  counter.publish(5)
  expect(told).toEqual([1, 3, 5])
  vi.advanceTimersByTime(200)
  await counter.hear(6)
  expect(told).toEqual([1, 3, 5, 6])
})
