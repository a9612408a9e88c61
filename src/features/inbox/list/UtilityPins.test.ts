import { expect, test } from 'vitest'
import { UtilityPins } from './utilityPinsProvider'

const storeWith = (values: Map<string, readonly string[]>, isFull = false) => ({
  texts: async (key: string) => values.get(key),
  set: async (key: string, value: unknown) => {
    if (isFull) throw new Error('Quota')
    values.set(key, value as string[])
  },
})

test('pins are remembered for each account, in their order', async () => {
  const values = new Map([['utilityPins.ann', ['moon', 'bulletin']]])
  const pins = new UtilityPins('ann', storeWith(values))
  await Promise.all([
    pins.toggle('bulletin'),
    pins.toggle('fileAssistant'),
    pins.toggle('bulletin'),
  ])
  expect(values.get('utilityPins.ann')).toEqual(['fileAssistant', 'bulletin'])
  expect([...(pins.state ?? [])]).toEqual(['fileAssistant', 'bulletin'])

  const others = new UtilityPins('ben', storeWith(values))
  await others.loaded
  expect(others.state?.size).toBe(0)
})

test('a pin that cannot be stored is none', async () => {
  const pins = new UtilityPins('ann', storeWith(new Map(), true))
  await expect(pins.toggle('bulletin')).rejects.toThrow('Cannot save utility pin')
  expect(pins.state?.size).toBe(0)
})
