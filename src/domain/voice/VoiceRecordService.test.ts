import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppLanguage } from '@/core/i18n/AppLanguage'
import { setCurrentLanguage } from '@/core/i18n/localized'
import { Deferred } from '@/core/utils/Deferred'
import { localFiles } from '@/platform/localFiles'
import { MicrophoneRefused } from '@/platform/recording/openMicrophone'
import { box, int32, letters } from '@/testing/mp4'
import { VoiceRecordService } from './VoiceRecordService'

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  setCurrentLanguage(AppLanguage.en)
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** An m4a file that tells this length. */
const m4a = (milliseconds: number) => {
  const handler = box('hdlr', int32(0), int32(0), letters('soun'))
  const header = box('mdhd', int32(0), int32(0), int32(0), int32(1000), int32(milliseconds))
  const movie = box('moov', box('trak', box('mdia', handler, header)))
  return new Blob([new Uint8Array([...box('mdat', [1]), ...movie])])
}

function service(sound: Blob | Error = m4a(1_500)) {
  const microphone = {
    seconds: 0,
    level: Number.NEGATIVE_INFINITY,
    start: vi.fn(async () => {}),
    finish: vi.fn(async () => {
      if (sound instanceof Error) throw sound
      return sound
    }),
    cancel: vi.fn(),
  }
  return { microphone, recorder: new VoiceRecordService(() => microphone) }
}

const wanted = () => true

/** Lets the clock of the recording tick once. */
const tick = () => vi.advanceTimersByTime(100)

test('a note tells how long and how loud it is, and becomes a file', async () => {
  const { recorder, microphone } = service()
  expect(await recorder.startRecording(wanted)).toBe(true)
  Object.assign(microphone, { seconds: 2.9, level: -15 })
  tick()
  expect(recorder.state).toEqual({ state: 'recording', duration: 2, amplitude: 0.75 })
  const note = await recorder.stopRecording()
  expect(note?.durationMs).toBe(1_500)
  expect(await localFiles.open(note!.path)).toMatchObject({ name: expect.stringMatching(/m4a$/) })
  expect(recorder.state).toMatchObject({ state: 'idle', error: undefined })
})

test.each([
  ['half a second', m4a(499), 'Recording too short. Hold and try again.'],
  ['no sound', new Blob(), 'Recording too short. Hold and try again.'],
  ['a fault', new Error(), 'The recording could not be played and was not sent.'],
])('%s is no note', async (_, sound, error) => {
  const { recorder } = service(sound)
  await recorder.startRecording(wanted)
  expect(await recorder.stopRecording()).toBeUndefined()
  expect(recorder.state).toMatchObject({ state: 'idle', error })
  expect(await recorder.startRecording(wanted)).toBe(true)
})

test.each([
  [new MicrophoneRefused(false), 'Microphone permission is required to record audio'],
  [new MicrophoneRefused(true), 'Microphone permission was denied. Enable it in settings'],
  [new Error('No microphone'), 'Failed to start recording'],
])('without a microphone the user hears why: %s', async (fault, error) => {
  const { recorder, microphone } = service()
  microphone.start.mockRejectedValueOnce(fault)
  expect(await recorder.startRecording(wanted)).toBe(false)
  expect(recorder.state.error).toBe(error)
  expect(microphone.cancel).toHaveBeenCalledOnce()
})

test('an engine that cannot record is no reason to fail before anybody speaks', async () => {
  const recorder = new VoiceRecordService(() => {
    throw new ReferenceError('AudioContext is not defined')
  })
  recorder.prepare()
  expect(await recorder.startRecording(wanted)).toBe(false)
  expect(recorder.state.error).toBe('Failed to start recording')
})

test('whoever lets go while the microphone opens is not recorded', async () => {
  const { recorder, microphone } = service()
  expect(await recorder.startRecording(() => false)).toBe(false)
  expect(microphone.cancel).toHaveBeenCalledOnce()
  expect(recorder.state).toEqual({ state: 'idle', duration: 0, amplitude: 0 })
})

test('the next note can begin while the last one is still being written', async () => {
  const { recorder, microphone } = service()
  const written = new Deferred<Blob>()
  microphone.finish.mockReturnValueOnce(written.promise)
  await recorder.startRecording(wanted)
  const first = recorder.stopRecording()
  expect(await recorder.startRecording(wanted)).toBe(true)
  written.resolve(m4a(100))
  expect(await first).toBeUndefined()
  expect(recorder.state).toEqual({ state: 'recording', duration: 0, amplitude: 0 })
  expect(await recorder.stopRecording()).toMatchObject({ durationMs: 1_500 })
})

test('after five minutes a note ends by itself, and waits for whoever spoke it', async () => {
  const { recorder, microphone } = service()
  const removed = vi.spyOn(localFiles, 'remove')
  for (const take of ['stopRecording', 'cancelRecording'] as const) {
    await recorder.startRecording(wanted)
    microphone.seconds = 300
    tick()
    expect(microphone.finish).toHaveBeenCalledOnce()
    expect(await recorder.startRecording(wanted)).toBe(false)
    await recorder[take]()
    microphone.finish.mockClear()
  }
  expect(removed).toHaveBeenCalledOnce()
})
