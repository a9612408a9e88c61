/*
 * Reads a request's whole body into memory and turns it into named fields, with at most one file.
 * The content type chooses between a multipart form and JSON, which is also the choice when there
 * is none. A body that can't be parsed throws a `Refusal` with code 400, so the client hears of it
 * as its own error.
 */
import type { IncomingMessage } from 'node:http'
import type { ReceivedFile } from './Call'
import { Refusal } from './Refusal'

interface Body {
  fields: Record<string, unknown>
  file?: ReceivedFile
}

export async function readBody(request: IncomingMessage): Promise<Body> {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk as Buffer)
  const bytes = Buffer.concat(chunks)
  if (bytes.length === 0) return { fields: {} }
  const type = request.headers['content-type'] ?? ''
  return type.startsWith('multipart/form-data') ? readForm(bytes, type) : readJson(bytes)
}

function readJson(bytes: Buffer): Body {
  const value = parse(bytes.toString())
  if (value === null) return { fields: {} }
  if (typeof value !== 'object' || Array.isArray(value)) throw unreadable('no JSON object')
  return { fields: { ...value } }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    throw unreadable('no JSON')
  }
}

async function readForm(bytes: Buffer, type: string): Promise<Body> {
  // `Response` serves as the multipart parser; it needs the full content type, which carries the
  // boundary.
  const response = new Response(new Uint8Array(bytes), { headers: { 'content-type': type } })
  const form = await response.formData().catch(() => {
    throw unreadable('no multipart form')
  })
  const body: Body = { fields: {} }
  // A repeated name keeps its last value, and a file under a name other than `file` is dropped.
  for (const [name, value] of form) {
    if (typeof value === 'string') body.fields[name] = value
    else if (name === 'file') body.file = await receive(value)
  }
  return body
}

async function receive(file: File): Promise<ReceivedFile> {
  return { name: file.name, type: file.type, bytes: Buffer.from(await file.arrayBuffer()) }
}

const unreadable = (detail: string) => new Refusal(400, '参数错误', { data: { detail } })
