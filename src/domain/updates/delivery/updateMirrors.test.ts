import { expect, test } from 'vitest'
import type { Connection } from './Lane'
import { updateConnection } from './updateMirrors'

const request = {
  headers: {},
  maxBytes: 1,
  timeouts: {},
  signal: new AbortController().signal,
}

test.each([
  ['https://edge.example/a.apk', true],
  ['https://edge.example:8443/a.apk', false],
  ['http://edge.example/a.apk', false],
  ['https://other.example/a.apk', false],
])('the connection to one server takes %s: %s', async (url, isTaken) => {
  const reached: unknown[] = []
  const fetchPiece: Connection = async ({ url, server }) => {
    reached.push([url, server])
    return { status: 206, headers: new Headers(), bytes: { id: '', length: 1 } }
  }
  const connection = updateConnection(fetchPiece, 'edge.example', '192.0.2.1')
  await connection({ ...request, url }).catch(() => {})
  expect(reached).toEqual(isTaken ? [[url, '192.0.2.1']] : [])
})
