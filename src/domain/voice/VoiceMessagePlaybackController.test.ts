import { expect, test, vi } from 'vitest'
import { Deferred } from '@/core/utils/Deferred'
import type { SoundNews } from '@/platform/SoundPlayer'
import { VoiceMessagePlaybackController } from './VoiceMessagePlaybackController'

function player() {
  let tell: (news: SoundNews) => void = () => {}
  const log: string[] = []
  const loads = new Map<string, Deferred<string>>()
  const device = {
    play: async (sound: Blob | string) => {
      if (sound === 'broken') throw new Error('Unknown format')
      log.push(`play ${sound}`)
      tell({ position: 0, duration: 0, isPlaying: true, isOver: false })
    },
    pause: () => void log.push('pause'),
    resume: async () => void log.push('resume'),
    stop: () => void log.push('stop'),
  }
  const voices = new VoiceMessagePlaybackController(
    (listener) => {
      tell = listener
      return device
    },
    (url) => loads.get(url)?.promise ?? Promise.resolve(url),
  )
  /** Only what is heard. */
  const heard = () => log.splice(0).filter((entry) => entry !== 'stop')
  return { voices, heard, loads, tell: (news: SoundNews) => tell(news) }
}

const voice = (messageId: string, ownerId = 'page', url = messageId) => ({
  ...{ messageId, ownerId, url },
  duration: 4_000,
})

test('three quick taps play, pause and go on', async () => {
  const { voices, heard } = player()
  await Promise.all([1, 2, 3].map(() => voices.toggle(voice('a'))))
  expect(heard()).toEqual(['play a', 'pause', 'resume'])
  expect(voices.state).toMatchObject({ activeMessageId: 'a', isPlaying: true, duration: 4_000 })
})

test('another message takes the place of one that plays, and of one that does not come', async () => {
  const { voices, heard, loads } = player()
  await voices.toggle(voice('a'))
  loads.set('slow', new Deferred())
  const slow = voices.toggle(voice('slow'))
  await voices.toggle(voice('b'))
  await slow
  expect(heard()).toEqual(['play a', 'play b'])
  expect(voices.isActive('page', 'b')).toBe(true)
})

test('a view that goes silences its own message alone, also on its way', async () => {
  const { voices, heard, loads } = player()
  loads.set('a', new Deferred())
  const asked = voices.toggle(voice('a', 'here'))
  await voices.stopOwner('elsewhere')
  await vi.waitFor(() => expect(voices.isActive('here', 'a')).toBe(true))
  await voices.stopOwner('here')
  loads.get('a')!.resolve('a')
  await asked
  expect(heard()).toEqual([])
  expect(voices.state.activeMessageId).toBeUndefined()
})

test('a message that is over, or cannot be played, lets go of the player', async () => {
  const { voices, tell } = player()
  await expect(voices.toggle(voice('a', 'page', 'broken'))).rejects.toThrow('Unknown format')
  expect(voices.state.activeMessageId).toBeUndefined()
  await voices.toggle(voice('a'))
  tell({ position: 1_000, duration: 3_900, isPlaying: true, isOver: false })
  expect(voices.state).toMatchObject({ position: 1_000, duration: 3_900 })
  tell({ position: 3_900, duration: 3_900, isPlaying: false, isOver: true })
  expect(voices.state).toEqual({ isPlaying: false, position: 0, duration: 0, route: 'speaker' })
})

test('the way out stays from one message to the next, and is changed by the one that plays', async () => {
  const { voices } = player()
  expect(await voices.togglePreferredRouteWhileIdle()).toBe('earpiece')
  await voices.toggle(voice('a'))
  await expect(voices.togglePreferredRouteWhileIdle()).rejects.toThrow('already active')
  expect(await voices.toggleRoute('page', 'b')).toBe('earpiece')
  expect(await voices.toggleRoute('page', 'a')).toBe('speaker')
})
