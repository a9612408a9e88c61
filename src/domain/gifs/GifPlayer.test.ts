import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { GifDrawing } from '@/platform/gif/GifDrawing'
import { fakeLifecycle } from '@/testing/fakeLifecycle'
import { GifPlayer } from './GifPlayer'

const START = 1_800_000_000_000
const MINUTE = 60_000

beforeEach(() => void vi.useFakeTimers({ now: START }))
afterEach(() => void vi.useRealTimers())

/** A GIF of three frames of 100 ms, sent when the test begins. */
function play({ playsOnce = false, drawingTakes = 0 } = {}) {
  const shown: number[] = []
  const show = async (frame: number) => {
    await new Promise((resolve) => setTimeout(resolve, drawingTakes))
    shown.push(frame)
  }
  const close = vi.fn()
  const drawing = { frameEnds: [100, 200, 300], element: {}, show, close }
  const open = vi.fn(async () => drawing as unknown as GifDrawing)
  const { lifecycle, enter } = fakeLifecycle()
  const elapsed = () => Date.now() - START
  const player = new GifPlayer({ open, elapsed, playsOnce, alwaysMoves: false }, lifecycle)
  return { player, shown, open, close, enter }
}

test('shows each frame when it is due, and rests while nobody looks', async () => {
  const { player, shown, open, enter } = play()
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(open).not.toHaveBeenCalled()

  const leave = player.watch()
  await vi.advanceTimersByTimeAsync(350)
  expect(shown.splice(0)).toEqual([0, 1, 2, 0])

  leave()
  await vi.advanceTimersByTimeAsync(MINUTE)
  player.watch()
  enter('paused')
  await vi.advanceTimersByTimeAsync(MINUTE)
  expect(shown.splice(0)).toEqual([])
  expect(vi.getTimerCount()).toBe(0)

  await vi.advanceTimersByTimeAsync(150)
  enter('resumed')
  await vi.advanceTimersByTimeAsync(0)
  expect(shown).toEqual([2])
})

test('leaves out what it is too slow for', async () => {
  const { player, shown } = play({ drawingTakes: 150 })
  player.watch()
  await vi.advanceTimersByTimeAsync(460)
  expect(shown).toEqual([0, 1, 0])
})

test('one that plays once stops at its end and needs no clock any more', async () => {
  const { player, shown } = play({ playsOnce: true })
  player.watch()
  await vi.advanceTimersByTimeAsync(299)
  expect(player.state).toMatchObject({ isEnded: false })
  await vi.advanceTimersByTimeAsync(1)
  expect(player.state).toMatchObject({ isEnded: true })
  expect(shown).toEqual([0, 1, 2])
  expect(vi.getTimerCount()).toBe(0)
})

test('a file that could not be had is asked for again, and comes in at the right frame', async () => {
  const { player, shown, open } = play()
  open.mockRejectedValueOnce(new Error('Offline'))
  player.watch()
  await vi.advanceTimersByTimeAsync(MINUTE + 250)
  expect(player.state.status).toBe('failed')
  expect(open).toHaveBeenCalledTimes(1)
  player.retry()
  await vi.advanceTimersByTimeAsync(0)
  expect(shown).toEqual([2])
})

test('what is opened too late is closed', async () => {
  const { player, close } = play()
  player.watch()
  player.dispose()
  await vi.advanceTimersByTimeAsync(0)
  expect(close).toHaveBeenCalledTimes(1)
})
