import { expect, test } from 'vitest'
import { placeMenu } from './placeMenu'

const phone = { width: 370, height: 800 }
const withKeyboard = { width: 300, height: 200 }

test.each([
  ['above the finger', phone, { x: 185, y: 500 }, 12, { left: 25, top: 238, height: 246 }, 484],
  ['below it near the top', phone, { x: 185, y: 100 }, 12, { left: 25, top: 116 }, 116],
  ['inside the screen at its edge', phone, { x: 5, y: 500 }, 1, { left: 0, top: 370 }, 484],
  [
    'over the finger without room',
    withKeyboard,
    { x: 9, y: 90 },
    12,
    { top: 0, width: 300 },
    undefined,
  ],
  ['with emojis', phone, { x: 185, y: 500 }, undefined, { top: 156, height: 328 }, 484],
] as const)('stands %s', (_, area, at, count, box, pointsFrom) => {
  const place = placeMenu(area, at, { count })
  expect(place.box).toMatchObject(box)
  expect(place.pointer?.top).toBe(pointsFrom)
})

test('five columns at the most, and rows as low as a finger can hit', () => {
  expect(placeMenu(withKeyboard, { x: 0, y: 0 }, { count: 12 })).toMatchObject({
    columns: 5,
    rowHeight: 152 / 3,
  })
  const low = { width: 300, height: 120 }
  expect(placeMenu(low, { x: 0, y: 0 }, { count: 12 })).toMatchObject({
    rowHeight: 48,
    box: { height: 120 },
  })
})
