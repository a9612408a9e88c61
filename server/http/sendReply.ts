/*
 * Writes the outcome of an endpoint to the response. Results and errors are wrapped in a JSON
 * envelope, which itself goes out as a `RawReply`, so `sendRaw` does all the writing.
 */
import type { ServerResponse } from 'node:http'
import { RawReply } from './RawReply'
import { Refusal } from './Refusal'

/** Answers with what an endpoint returned. */
export function sendReply(response: ServerResponse, result: unknown) {
  if (result instanceof RawReply) return sendRaw(response, result)
  // `undefined` becomes null, because JSON would leave the key out.
  sendEnvelope(response, 200, { code: 0, message: 'success', data: result ?? null })
}

/** Answers with what an endpoint threw. */
export function sendFailure(response: ServerResponse, error: unknown) {
  if (error instanceof Refusal) {
    const { status, code, message, data } = error
    return sendEnvelope(response, status, { code, message, data })
  }
  // Details of an unexpected error go to the console alone; the client gets a general message.
  console.error('[stand-in]', error)
  sendEnvelope(response, 500, { code: 500, message: '操作失败', data: null })
}

function sendRaw(response: ServerResponse, { status, headers, body }: RawReply) {
  // Counts bytes, not characters: '操作失败' is 4 characters but 12 bytes.
  response.writeHead(status, { ...headers, 'Content-Length': Buffer.byteLength(body) })
  response.end(response.req.method === 'HEAD' ? undefined : body)
}

function sendEnvelope(response: ServerResponse, status: number, envelope: object) {
  const headers = { 'Content-Type': 'application/json; charset=utf-8', 'Cache-Control': 'no-store' }
  sendRaw(response, new RawReply(status, headers, JSON.stringify(envelope)))
}
