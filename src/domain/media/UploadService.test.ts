import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ApiClient } from '@/domain/api/ApiClient'
import { localFiles } from '@/platform/localFiles'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { UploadService } from './UploadService'

beforeEach(() => {
  vi.spyOn(console, 'debug').mockImplementation(() => {})
})
afterEach(() => vi.restoreAllMocks())

const stored: FakeAnswer = { body: { code: 0, data: { url: '/uploads/images/1.jpg' } } }

function uploads(answer: FakeAnswer = stored) {
  const fake = fakeHttp(() => answer)
  const sent = () =>
    fake.requests.map(({ body }) => {
      const file = body instanceof FormData ? body.get('file') : undefined
      return file instanceof File ? [file.name, file.type] : undefined
    })
  return { service: new UploadService(new ApiClient(fake.http)), sent, paths: fake.paths }
}

const file = (name: string, type = '', bytes = [1]) =>
  localFiles.keep(new Blob([new Uint8Array(bytes)], { type }), name)

test('one picture is not sent twice at the same time, and not after the end', async () => {
  const { service, sent } = uploads()
  const picture = file('a.jpg')
  const both = await Promise.all([service.uploadImage(picture), service.uploadImage(picture)])
  expect(both.map(({ data }) => data)).toEqual(['/uploads/images/1.jpg', undefined])
  expect(await service.uploadImage(picture)).toMatchObject({ data: '/uploads/images/1.jpg' })
  service.dispose()
  expect(await service.uploadImage(picture)).toMatchObject({ code: -1 })
  expect(sent()).toHaveLength(2)
})

test.each<[string, FakeAnswer]>([
  ['a refusal', { body: { code: 413, data: { url: '/x' } } }],
  ['no data', { body: { code: 0 } }],
  ['no address', { body: { code: 0, data: { url: 7 } } }],
])('%s gives no address', async (_, answer) => {
  const { data } = await uploads(answer).service.uploadAvatar(file('a.png'))
  expect(data).toBeUndefined()
})

const png = [0x89, 0x50, 0x4e, 0x47, 13, 10, 26, 10]
test.each([
  ['a picture that was cropped', 'a.heic', '', png, 'avatar.png', 'image/png'],
  ['a photo', 'a.jpeg', 'image/jpeg', [0xff, 0xd8, 0xff], 'avatar.jpg', 'image/jpeg'],
  ['a GIF', 'a.gif', 'image/gif', [71, 73, 70], 'a.gif', 'image/gif'],
  ['the beginning of a picture', 'a.bin', '', png.slice(0, 7), 'a.bin', ''],
])('an avatar is named after what it is: %s', async (_, name, type, bytes, sentName, sentType) => {
  const { service, sent } = uploads()
  await service.uploadAvatar(file(name, type, bytes))
  expect(sent()).toEqual([[sentName, sentType]])
})
