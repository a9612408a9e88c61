import { expect, test } from 'vitest'
import { apiOrigin, avatarCopies } from '@/core/constants/hosts'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { PublicImageService } from './PublicImageService'

const avatar = `${apiOrigin}/uploads/avatars/avatar_7_1700000000000.png`
const digest = '2c26b46b68ffc68ff99b453c1d30413413422d706483bfa0f98a5e886266e7ae'
const ticket = { sha256: digest, url: `${avatarCopies}${digest}?sign=1` }
const copy: FakeAnswer = { body: 'foo', headers: { 'content-type': 'image/png; q=1' } }

/** Answers the three addresses that are asked one after another. */
async function fetched(url: string, answers: { ticket?: FakeAnswer; copy?: FakeAnswer } = {}) {
  const { http, requests } = fakeHttp((request) => {
    if (request.url.includes('/app/distribution/')) return answers.ticket ?? { body: ticket }
    if (request.url.startsWith(avatarCopies)) return answers.copy ?? copy
    return { body: 'plain' }
  })
  const picture = await new PublicImageService(http).get(url)
  return { text: await picture.text(), requests: requests.length }
}

test('an avatar of the server comes from its signed copy', async () => {
  expect(await fetched(avatar)).toEqual({ text: 'foo', requests: 2 })
})

test.each<[string, { ticket?: FakeAnswer; copy?: FakeAnswer }]>([
  ['there is no ticket', { ticket: { status: 404 } }],
  ['the ticket is no JSON', { ticket: { body: '<html>' } }],
  ['the ticket leads elsewhere', { ticket: { body: { ...ticket, url: 'https://a.example/?' } } }],
  ['the copy has other bytes', { copy: { ...copy, body: 'bar' } }],
  ['the copy is a page', { copy: { body: 'foo', headers: { 'content-type': 'text/html' } } }],
  ['the copy has moved', { copy: { status: 302 } }],
])('an avatar is fetched the plain way when %s', async (_, answers) => {
  expect((await fetched(avatar, answers)).text).toBe('plain')
})

test.each([`${apiOrigin}/uploads/discover/a.png`, 'https://a.example/uploads/avatars/a.png'])(
  'nobody asks for a copy of %s',
  async (url) => {
    expect(await fetched(url)).toEqual({ text: 'plain', requests: 1 })
  },
)

test('a refused picture is a failure', async () => {
  const { http } = fakeHttp(() => ({ status: 404 }))
  await expect(new PublicImageService(http).get(avatar)).rejects.toThrow('404')
})

test.each([
  ['uploads/avatars/a.svg', false],
  ['uploads/%61vatars/a.svg', false],
  ['uploads%2F/avatars%2Fa.svg', false],
  // Its owner can give everybody the way to a private upload.
  ['uploads/images/a.svg?token=1', false],
  ['uploads/discover/a.svg', true],
])('a drawing from %s is shown: %s', async (place, isShown) => {
  const headers = { 'content-type': 'image/svg+xml' }
  const { http } = fakeHttp(() => ({ body: '<svg/>', headers }))
  const picture = new PublicImageService(http).get(`${apiOrigin}/${place}`)
  expect(await picture.then(Boolean, () => false)).toBe(isShown)
})
