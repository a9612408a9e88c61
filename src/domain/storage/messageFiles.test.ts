import { expect, test } from 'vitest'
import { localFiles } from '@/platform/localFiles'
import { messageFiles } from './messageFiles'

test.each([
  ['the same account', 'ann', ['own']],
  ['another account', 'ben', ['foreign']],
  ['nobody', undefined, []],
])('for %s, only what it still has to send stays', async (_, account, stays) => {
  const paths = Object.fromEntries(
    ['own', 'foreign', 'sent'].map((name) => [name, localFiles.keep(new Blob(['x']), name).path]),
  ) as Record<'own' | 'foreign' | 'sent', string>
  await messageFiles.hold('ann', [paths.own, paths.sent])
  await messageFiles.hold('ben', [paths.foreign])
  await messageFiles.spare([paths.sent])

  await messageFiles.removeAllBut(account)
  const left = await Promise.all(Object.values(paths).map((path) => localFiles.open(path)))
  expect(left.flatMap((file) => file?.name ?? [])).toEqual(stays)
})
