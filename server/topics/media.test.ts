import { afterAll, beforeAll, expect, test } from 'vitest'
import { startStandInServer } from '../start'
import { standInAt, type TestUser } from '../testing/standIn'

let server: Awaited<ReturnType<typeof startStandInServer>>
let standIn: ReturnType<typeof standInAt>

beforeAll(async () => {
  server = await startStandInServer()
  standIn = standInAt(server.url)
})
afterAll(() => server.close())

async function upload(user: TestUser, path: string, file: File, fields: Record<string, string>) {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  form.append('file', file)
  const response = await fetch(`${server.url}/api/v1${path}`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${user.token}` },
    body: form,
  })
  return (await response.json()).data
}

const read = (path: string, user?: TestUser, headers: Record<string, string> = {}) =>
  fetch(server.url + path, {
    headers: { ...headers, ...(user && { Authorization: `Bearer ${user.token}` }) },
  })

test('a picture is seen by the people it was sent to, whole, in part, or not again', async () => {
  const [ann, ben, eve] = [
    await standIn.newUser(),
    await standIn.newUser(),
    await standIn.newUser(),
  ]
  const chat = await standIn.openChat({ members: [ann, ben] })
  const file = new File(['0123456789'], 'cat.jpg', { type: 'image/jpeg' })
  const { url } = await upload(ann, '/upload/image', file, { chat_id: chat })
  const content = { media: { url, size: 10, mime_type: 'image/jpeg' } }
  expect((await read(url, ben)).status).toBe(403)
  await standIn.as(ann).post('/message/send', { chat_id: chat, type: 2, content })

  expect((await read(url)).status).toBe(401)
  expect((await read(url, eve)).status).toBe(403)
  const whole = await read(url, ben)
  expect(whole.headers.get('content-type')).toBe('image/jpeg')
  expect(await whole.text()).toBe('0123456789')

  const part = await read(url, ben, { Range: 'bytes=2-4' })
  expect([part.status, part.headers.get('content-range')]).toEqual([206, 'bytes 2-4/10'])
  expect(await part.text()).toBe('234')
  const etag = whole.headers.get('etag') ?? ''
  expect((await read(url, ben, { 'If-None-Match': etag })).status).toBe(304)
})

test('nobody gets at a picture by sending its address to somebody', async () => {
  const [ann, ben, eve] = [
    await standIn.newUser(),
    await standIn.newUser(),
    await standIn.newUser(),
  ]
  const chat = await standIn.openChat({ members: [eve, ben] })
  const file = new File(['0123456789'], 'cat.jpg', { type: 'image/jpeg' })
  const { url } = await upload(ann, '/upload/image', file, {})
  const content = { media: { url, size: 10, mime_type: 'image/jpeg' } }
  await standIn.as(eve).post('/message/send', { chat_id: chat, type: 2, content })
  expect([(await read(url, eve)).status, (await read(url, ben)).status]).toEqual([403, 403])
})

test('a video arrives in pieces, one of them twice', async () => {
  const ann = await standIn.newUser()
  const send = (text: string, offset: number) =>
    upload(ann, '/upload/video-chunk', new File([text], 'a.mp4', { type: 'video/mp4' }), {
      request_id: 'r1',
      offset: String(offset),
      size: '9',
    })
  expect(await send('abcde', 0)).toEqual({ next: 5 })
  expect(await send('abcde', 0)).toEqual({ next: 5 })
  const { url } = await send('fghi', 5)
  expect(await (await read(url, ann)).text()).toBe('abcdefghi')
})
