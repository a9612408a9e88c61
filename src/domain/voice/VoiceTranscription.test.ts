import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiClient } from '@/domain/api/ApiClient'
import { localFiles } from '@/platform/localFiles'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { VoiceTranscription } from './VoiceTranscription'

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  vi.spyOn(console, 'debug').mockImplementation(() => {})
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const pending = { pending: true, draft_id: 'd1' }

/** Answers with these one after another, the last one for ever. */
function service(...answers: unknown[]) {
  const started = Date.now()
  const times: number[] = []
  const answer = (count: number): FakeAnswer => {
    times.push(Date.now() - started)
    return { body: { code: 0, data: answers[Math.min(count, answers.length) - 1] } }
  }
  const { http, requests, paths } = fakeHttp((_, count) => answer(count))
  const api = new ApiClient(http)
  return { api, requests, paths, times, voice: new VoiceTranscription(api) }
}

const recording = (bytes: number) => localFiles.keep(new Blob([new Uint8Array(bytes)])).path

/** How the work ends once all its pauses have passed. */
async function outcome(work: Promise<string>): Promise<string> {
  const ended = work.catch((error: Error) => error.message)
  await vi.advanceTimersByTimeAsync(70_000)
  return ended
}

const { signal } = new AbortController()

test('a recording is sent once and asked for until its text is there', async () => {
  const { voice, paths, requests, times } = service(
    pending,
    ...Array.from({ length: 4 }, () => ({ transcript: ' ', pending: true })),
    { transcript: ' See you ' },
  )
  expect(await outcome(voice.draft(recording(5 * 1024 * 1024), signal))).toBe('See you')
  expect(new Set(paths())).toEqual(
    new Set(['/message/voice/transcribe/draft', '/message/voice/transcribe/status']),
  )
  expect(requests.at(-1)?.body).toBe('{"draft_id":"d1"}')
  expect(times).toEqual([0, 450, 900, 1_350, 2_600, 3_850])
})

test('a message is named again in every question', async () => {
  const { voice, requests } = service(pending, { transcript: 'Hi' })
  expect(await outcome(voice.message('c', 'm', signal))).toBe('Hi')
  expect(requests.map(({ body }) => JSON.parse(String(body)))).toEqual([
    { chat_id: 'c', msg_id: 'm' },
    { chat_id: 'c', msg_id: 'm', poll: true },
  ])
})

test.each([
  ['there is nothing to hear', [{ transcript: '' }], 'No transcript', 1],
  ['the server never ends', [pending], 'No transcript', 49],
  ['the job has no name', [{ pending: true, draft_id: 5 }], 'Missing draft ID', 1],
  ['the answer is none', [undefined], 'Transcription unavailable', 1],
])('ends without a text when %s', async (_, answers, message, requests) => {
  const { voice, paths } = service(...answers)
  expect(await outcome(voice.draft(recording(1), signal))).toBe(message)
  expect(paths()).toHaveLength(requests)
})

test('a recording that is too long is not sent', async () => {
  const { voice, paths } = service(pending)
  const path = recording(5 * 1024 * 1024 + 1)
  expect(await outcome(voice.draft(path, signal))).toBe('Recording unavailable')
  expect(paths()).toEqual([])
})

test('no text reaches another session, or one who gave up', async () => {
  const { voice, api } = service(pending, pending, { transcript: 'secret' })
  const leaving = new AbortController()
  const works = [voice.message('c', 'm', signal), voice.message('c', 'n', leaving.signal)]
  await vi.advanceTimersByTimeAsync(0)
  leaving.abort()
  api.setToken('bea')
  expect(await Promise.all(works.map(outcome))).toEqual(['Cancelled', 'Cancelled'])
})
