import { expect, test } from 'vitest'
import { localFiles } from '@/platform/localFiles'
import { messageFiles } from './messageFiles'

test('what an account has to send stays until it signs out, whoever else uses the device', async () => {
  const paths = ['own', 'foreign', 'sent'].map(
    (name) => localFiles.keep(new Blob(['x']), name).path,
  ) as [string, string, string]
  const [own, foreign, sent] = paths
  const left = async () => {
    const files = await Promise.all(paths.map((path) => localFiles.open(path)))
    return files.flatMap((file) => file?.name ?? [])
  }
  await messageFiles.hold('ann', [own, sent])
  await messageFiles.hold('ben', [foreign])
  await messageFiles.spare([sent])

  await messageFiles.removeSpare()
  expect(await left()).toEqual(['own', 'foreign'])
  await messageFiles.removeOf('ann')
  expect(await left()).toEqual(['foreign'])
})
