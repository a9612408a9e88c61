import { expect, test } from 'vitest'
import { safeFileName } from './safeFileName'

test.each([
  ['report?.pdf', 'report_.pdf'],
  ['../../etc/passwd', 'passwd'],
  ['a/b\\c.txt', 'c.txt'],
  ['annex\u202etxt.exe', 'annex_txt.exe'],
  ['con.txt', '_con.txt'],
  ['Com7', '_Com7'],
  ['console.log', 'console.log'],
  [' notes. . ', 'notes'],
  ['...', 'file'],
  ['a/', 'file'],
  [`${'图'.repeat(200)}.jpg`, `${'图'.repeat(82)}.jpg`],
  [`a.${'b'.repeat(1_000)}`, `a.${'b'.repeat(248)}`],
])('%j is kept as %j', (name, kept) => {
  expect(safeFileName(name)).toBe(kept)
})
