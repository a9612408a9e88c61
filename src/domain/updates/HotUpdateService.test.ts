import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { makerSite } from '@/core/constants/hosts'
import { ApiClient } from '@/domain/api/ApiClient'
import { type FakeAnswer, fakeHttp } from '@/testing/fakeHttp'
import { androidUpdateUri } from './androidUpdateUri'
import { HotUpdatePatch } from './HotUpdatePatch'
import { HotUpdateService } from './HotUpdateService'

beforeEach(() => void vi.spyOn(console, 'debug').mockImplementation(() => {}))
afterEach(() => vi.restoreAllMocks())

const digest = 'a'.repeat(64)
const patch = {
  id: 7,
  patch_id: 'p7',
  patch_version: '1.2.0',
  patch_url: `${makerSite}/p7.apk`,
  patch_hash: digest,
}
const manifest = {
  build_number: '120',
  version: '1.2',
  sha256: `SHA256:${digest}`,
  application_id: 'com.muv.brindo',
}

function service({ check = {}, site = { body: manifest } }: { check?: object; site?: FakeAnswer }) {
  const { http, requests } = fakeHttp(({ url }) =>
    url.endsWith('/release-manifest.json') ? site : { body: { code: 0, data: check } },
  )
  return { updates: new HotUpdateService(new ApiClient(http), http), requests }
}

describe('a check', () => {
  test.each<[string, object, string]>([
    ['a safe patch is offered', {}, 'p7'],
    [
      'its package lies elsewhere',
      { patch_url: 'https://elsewhere.example/p7.apk' },
      'manifest-120',
    ],
    ['its package has no digest', { patch_hash: 'a' }, 'manifest-120'],
    ['it brings no version', { patch_version: ' ' }, 'manifest-120'],
    ['it cannot be read', { id: 'seven' }, 'manifest-120'],
  ])('%s', async (_, changes, expected) => {
    const { updates } = service({ check: { has_patch: true, patch: { ...patch, ...changes } } })
    expect((await updates.checkPatch('1.0', '119', ''))?.patchId).toBe(expected)
  })

  test.each([
    ['119', '1.2+120'],
    ['odd', '1.2+120'],
    ['120', undefined],
  ])('build %s is compared with the maker’s release', async (build, version) => {
    const { updates, requests } = service({ check: { has_patch: 'true', patch } })
    expect((await updates.checkPatch('1.0', build, ''))?.patchVersion).toBe(version)
    const toSite = requests.find(({ url }) => url.endsWith('/release-manifest.json'))!
    expect(toSite.headers).toBeUndefined()
  })

  test.each<[string, FakeAnswer, string]>([
    ['of another app', { body: { ...manifest, application_id: 'x' } }, 'Invalid Android release'],
    ['without a build', { body: { ...manifest, build_number: 'x' } }, 'Invalid Android release'],
    ['without a digest', { body: { ...manifest, sha256: 'x' } }, 'Invalid Android release'],
    ['that leads elsewhere', { status: 302 }, 'status 302'],
  ])('a release %s fails only for who asked for it', async (_, site, message) => {
    const check = (manual: boolean) =>
      service({ site }).updates.checkPatch('1.0', '1', '', { manual })
    expect(await check(false)).toBeUndefined()
    await expect(check(true)).rejects.toThrow(message)
  })
})

test('a report holds what is known, and nothing empty', async () => {
  const { updates, requests } = service({})
  const accepted = await updates.reportPatchResult({
    appVersion: '1.0 ',
    buildNumber: '119',
    message: ' ',
    patch: HotUpdatePatch.fromJson({ channel: '' }),
    status: 'deferred',
    userUuid: '',
  })
  expect(accepted).toBe(true)
  expect(JSON.parse(String(requests[0]?.body))).toEqual({
    platform: 'android',
    channel: 'stable',
    app_version: '1.0',
    build_number: 119,
    device_id: expect.any(String),
    status: 'deferred',
  })
})

test('a stored patch is read back unchanged, a loose one in its plain form', () => {
  const read = HotUpdatePatch.fromJson({
    ...patch,
    delivery_mode: ' Pelarin ',
    is_mandatory: 'Yes ',
  })
  expect(read).toMatchObject({ deliveryMode: 'pelarin', isMandatory: true, channel: 'stable' })
  expect(HotUpdatePatch.fromJson(HotUpdatePatch.toMap(read))).toEqual(read)
  const odd = [0, 'no', [], null].map((is_mandatory) => HotUpdatePatch.fromJson({ is_mandatory }))
  expect(odd.some(({ isMandatory }) => isMandatory)).toBe(false)
})

const { host, hostname } = new URL(makerSite)
test.each([
  [`${makerSite}/app.apk?v=2`, true],
  [`${makerSite}/`, false],
  [`${makerSite}/app.apk#`, false],
  [`http://user@${host}/app.apk`, false],
  [`ftp://${host}/app.apk`, false],
  [`http://${hostname}:9/app.apk`, false],
  [`http://${hostname}.example/app.apk`, false],
  ['app.apk', false],
])('an update from %s', (address, accepted) => {
  expect(androidUpdateUri(address) !== undefined).toBe(accepted)
})
