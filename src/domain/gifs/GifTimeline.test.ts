import { expect, test } from 'vitest'
import { GifTimeline } from './GifTimeline'

const timeline = new GifTimeline([100, 200, 300])

test.each([
  { elapsed: 0, frame: 0, wait: 100 },
  { elapsed: 250, frame: 2, wait: 50 },
  { elapsed: 300, frame: 0, wait: 100 },
  { elapsed: 299, playsOnce: true, frame: 2, wait: 1 },
  { elapsed: 300, playsOnce: true, frame: 2, wait: undefined, isEnded: true },
  // The clock of this device is late: the GIF has not been sent yet.
  { elapsed: -40, frame: 0, wait: 140 },
])('after $elapsed ms frame $frame is due', ({ elapsed, playsOnce = false, ...moment }) => {
  expect(timeline.at(elapsed, playsOnce)).toEqual({ isEnded: false, ...moment })
})

test('a picture that does not move needs no clock, but one that plays once ends', () => {
  const still = new GifTimeline([100])
  expect(still.at(30, false).wait).toBeUndefined()
  expect(still.at(30, true).wait).toBe(70)
})
