import { expect, test } from 'vitest'
import { makerSite, packageCopies } from '@/core/constants/hosts'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { packageCopy } from './packageCopy'

const sha = 'a'.repeat(64)
const signed = `${packageCopies}${sha}/brindo.apk?q-signature=1`
const relay = `${makerSite}/cos-pkg/${sha}/brindo.apk`
const ticket = (url: string, sha256 = sha): FakeAnswer => ({ body: { url, sha256 } })

test.each<[string, FakeAnswer, string | undefined]>([
  ['a signed copy', ticket(signed), signed],
  ['the relay', ticket(relay), relay],
  ['a copy without a signature', ticket(signed.slice(0, -1)), undefined],
  ['a copy of another package', ticket(signed.replace(sha, 'b'.repeat(64))), undefined],
  ['a copy with another digest', ticket(signed, 'b'.repeat(64)), undefined],
  ['another host', ticket(`https://elsewhere.example/${sha}/brindo.apk?q-signature=1`), undefined],
  ['nothing', { status: 503 }, relay],
  ['a page', { body: '<html>' }, relay],
])('when the server names %s', async (_, answer, expected) => {
  expect(await packageCopy(fakeHttp(() => answer).http, sha)).toBe(expected)
})
