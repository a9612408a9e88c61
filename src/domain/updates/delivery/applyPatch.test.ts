import { randomFillSync } from 'node:crypto'
import { existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { makerSite } from '@/core/constants/hosts'
import { FakeChannel } from '@/testing/FakeChannel'
import { fakeHttp } from '@/testing/fakeHttp'
import { HotUpdatePatch } from '../HotUpdatePatch'
import type { HotUpdateProgress } from '../HotUpdateSdkAdapter'
import { applyPatch } from './applyPatch'
import { BLOCK_BYTES } from './packageSizes'
import { DiskPackageShell, sha256 } from './testing/DiskPackageShell'
import { PackageServer } from './testing/PackageServer'

const file = randomFillSync(Buffer.alloc(5 * BLOCK_BYTES + 7))
const otherFile = randomFillSync(Buffer.alloc(file.length))
const sha = sha256(file)

let root: string
let server: PackageServer
let shell: DiskPackageShell
let installer: FakeChannel
let told: HotUpdateProgress[]
/** What the system's installer was given. */
let installed: string[]

beforeEach(async () => {
  root = mkdtempSync(join(tmpdir(), 'update-'))
  server = new PackageServer(file)
  shell = new DiskPackageShell(root, await server.start())
  told = []
  installed = []
  installer = new FakeChannel({
    prepareApkInstall: { ready: true },
    installApk: ({ path }: { path: string }) => {
      installed.push(sha256(readFileSync(path)))
      return { started: true }
    },
  })
})

afterEach(() => {
  server.stop()
  rmSync(root, { recursive: true })
})

function apply(changes: object = {}) {
  const patch = HotUpdatePatch.fromJson({
    platform: ' Android',
    patch_version: '1.2.0',
    patch_url: `${makerSite}/brindo.apk?v=7`,
    patch_hash: `SHA256:${sha.toUpperCase()}`,
    ...changes,
  })
  const { http } = fakeHttp(() => ({ status: 503 }))
  return applyPatch(patch, (progress) => told.push(progress), { installer, shell, http })
}

const target = () => join(root, 'apk_updates', sha, 'update.apk')

/** The blocks of the package, as the maker's site lists them. */
function blockIndex(): Buffer {
  const size = Buffer.alloc(4)
  size.writeUInt32BE(file.length)
  const blocks = Array.from({ length: 6 }, (_, block) =>
    file.subarray(block * BLOCK_BYTES, (block + 1) * BLOCK_BYTES),
  )
  const digests = [file, ...blocks].map((bytes) => Buffer.from(sha256(bytes), 'hex'))
  return Buffer.concat([Buffer.from('SXB1'), size, ...digests])
}

test('an update is fetched, completed from the installed package, and installed', async () => {
  const path = join(root, 'installed.apk')
  writeFileSync(
    path,
    Buffer.concat([otherFile.subarray(0, BLOCK_BYTES), file.subarray(BLOCK_BYTES)]),
  )
  installer.answers.installedApkForUpdate = path
  server.files.set(`/cdn-apk/${sha}/blocks-v1.bin`, blockIndex())

  expect(await apply()).toEqual({
    success: true,
    requiresRestart: true,
    message: 'system_install_confirmation_opened',
  })
  expect(installed).toEqual([sha])
  expect(installer.asked('installApk')).toEqual([{ path: target(), version: '1.2.0' }])
  expect(told.map(({ message }) => message)).toEqual([
    'preparing_apk_download',
    'downloading_apk',
    'verifying_apk',
    'awaiting_system_install_confirmation',
  ])
  // Each lane was asked for the first block, and none for anything else.
  expect(server.asked.filter((asked) => asked.endsWith('.apk'))).toHaveLength(3)
})

test('a package with other bytes is fetched once more, and never installed', async () => {
  server.file = otherFile
  server.files.set('/brindo.apk?v=7', otherFile)
  expect((await apply()).message).toBe('android_update_hash_mismatch')
  expect(installed).toEqual([])
  expect(existsSync(target())).toBe(false)

  server.files.set('/brindo.apk?v=7', file)
  expect((await apply()).success).toBe(true)
  expect(installed).toEqual([sha])
})

test('a finished package is not fetched again, a spoilt one is', async () => {
  mkdirSync(join(target(), '..'), { recursive: true })
  writeFileSync(target(), file)
  expect((await apply()).success).toBe(true)
  expect(server.asked).toEqual([])

  writeFileSync(target(), otherFile)
  expect((await apply()).success).toBe(true)
  expect(installed).toEqual([sha, sha])
})

test('a package that has no copies is fetched from its address alone', async () => {
  server.files.set('/beta/brindo.apk', file)
  expect((await apply({ patch_url: `${makerSite}/beta/brindo.apk` })).success).toBe(true)
  expect(server.asked).toHaveLength(1)
})

const needsPermission = { permission_required: true }
test.each<[string, { patch?: object; answers?: Record<string, unknown> }]>([
  ['android_update_url_not_allowed', { patch: { patch_url: 'https://elsewhere.example/a.apk' } }],
  ['android_update_url_not_allowed', { patch: { delivery_mode: 'pelarin' } }],
  ['android_update_hash_required', { patch: { patch_hash: 'a' } }],
  ['android_install_permission_required', { answers: { prepareApkInstall: needsPermission } }],
  ['install_permission_settings_failed', { answers: { prepareApkInstall: undefined } }],
  ['android_install_permission_required', { answers: { installApk: needsPermission } }],
  ['android_install_failed', { answers: { installApk: {} } }],
  ['No room', { answers: { installApk: { message: 'No room' } } }],
  [
    'android_update_install_failed:RangeError',
    {
      answers: {
        installApk: () => {
          throw new RangeError()
        },
      },
    },
  ],
  ['android_update_download_failed:badResponse', { patch: { patch_url: `${makerSite}/no.apk` } }],
])('%s when %o', async (message, { patch, answers }) => {
  Object.assign(installer.answers, answers)
  expect(await apply(patch)).toEqual({ success: false, requiresRestart: false, message })
})

test('a second update is refused while the first is under way', async () => {
  const first = apply()
  expect((await apply()).message).toBe('android_update_in_progress')
  expect((await first).success).toBe(true)
  expect((await apply()).success).toBe(true)
})
