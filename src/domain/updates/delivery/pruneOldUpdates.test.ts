import { mkdirSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join } from 'node:path'
import { expect, test } from 'vitest'
import { pruneOldUpdates } from './pruneOldUpdates'
import { DiskPackageShell } from './testing/DiskPackageShell'

const [wanted, other, recent] = ['a', 'b', 'c'].map((sign) => sign.repeat(64)) as [
  string,
  string,
  string,
]

test('packages of other versions go after two days', async () => {
  const root = mkdtempSync(join(tmpdir(), 'update-'))
  const put = (name: string, hours: number) => {
    const path = join(root, name)
    mkdirSync(dirname(path), { recursive: true })
    writeFileSync(path, '')
    const modified = Date.now() / 1000 - hours * 3600
    utimesSync(path, modified, modified)
  }
  for (const name of [
    `${other}/update.apk`,
    `${other}.partial`,
    `${wanted}.partial`,
    'notes.txt',
  ]) {
    put(name, 49)
  }
  put(`${recent}/update.apk`, 47)

  const shell = new DiskPackageShell(root, 0)
  await pruneOldUpdates(shell, root, wanted)
  const left = (await shell.list(root)).map(({ path }) => path.slice(root.length + 1))
  expect(left.sort()).toEqual([`${wanted}.partial`, `${recent}/update.apk`, 'notes.txt'])
  rmSync(root, { recursive: true })
})
