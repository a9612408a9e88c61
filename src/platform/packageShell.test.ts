import { expect, test } from 'vitest'
import { FakeChannel } from '@/testing/FakeChannel'
import { packageShellOver } from './packageShell'

const request = {
  url: 'https://a.example/b.apk',
  headers: {},
  maxBytes: 9,
  timeouts: {},
  signal: new AbortController().signal,
}

test('the shell keeps the bytes, and tells how many have come', async () => {
  const told: number[] = []
  const channel = new FakeChannel({
    fetchPiece: async ({ id }: { id: string }) => {
      await channel.tell('bytes', { id: 'another', received: 1 })
      await channel.tell('bytes', { id, received: 2 })
      return { status: 206, headers: { 'Content-Range': 'bytes 0-3/9' }, length: 4 }
    },
  })
  const onBytes = (received: number) => told.push(received)
  const { headers, bytes } = await packageShellOver(channel).fetchPiece({ ...request, onBytes })
  expect(told).toEqual([2])
  expect(headers.get('content-range')).toBe('bytes 0-3/9')
  expect(bytes).toEqual({ id: channel.asked('fetchPiece')[0]?.id, length: 4 })
})

test('a request that is given up ends in the shell, too', async () => {
  const abort = new AbortController()
  const channel = new FakeChannel({
    fetchPiece: () => {
      abort.abort()
      return { failure: 'cancel' }
    },
  })
  const fetched = packageShellOver(channel).fetchPiece({ ...request, signal: abort.signal })
  await expect(fetched).rejects.toMatchObject({ kind: 'cancel' })
  expect(channel.asked('cancel')).toEqual([{ id: channel.asked('fetchPiece')[0]?.id }])
})
