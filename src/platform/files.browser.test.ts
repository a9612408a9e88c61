import { expect, test, vi } from 'vitest'
import { fakeShell } from '@/testing/fakeShell'

test('a phone gets a file whole, and whatever can open it does', async () => {
  const pieces: string[] = []
  const open = vi.fn()
  const share = vi.fn()
  fakeShell('android', {
    Filesystem: {
      rmdir: () => void pieces.splice(0),
      writeFile: () => ({}),
      appendFile: ({ data = '' }) => void pieces.push(data),
      getUri: ({ path }) => ({ uri: `file:///cache/${path}` }),
    },
    FileOpener: { open },
    Share: { share },
  })
  const { openFileOutside } = await import('./openFileOutside')
  const content = new Uint8Array(3 * 1024 * 1024 + 2).fill(7)
  const file = new File([content], 'plan.pdf', { type: 'application/pdf' })
  expect(await openFileOutside(file)).toBe(true)
  expect(atob(pieces.join(''))).toHaveLength(content.length)
  const filePath = 'file:///cache/handed-over/plan.pdf'
  expect(open).toHaveBeenCalledWith({ filePath, contentType: 'application/pdf' })

  open.mockRejectedValueOnce(new Error('No application'))
  expect(await openFileOutside(file)).toBe(false)
  const { share: shareFile } = await import('./share')
  await shareFile({ files: [file] })
  expect(share).toHaveBeenCalledWith({ files: [filePath] })
})
