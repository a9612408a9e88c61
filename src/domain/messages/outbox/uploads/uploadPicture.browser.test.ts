import { expect, test } from 'vitest'
import { localFiles } from '@/platform/localFiles'
import { aPhoto } from '@/testing/aPhoto'
import { messageRow } from '@/testing/messageRow'
import { PASTED, uploadPicture } from './uploadPicture'

test.each([
  ['a part of a screen', 'png', 'image/png'],
  ['a photo that many engines could not show', 'heic', 'image/jpeg'],
])('%s goes out from the clipboard as one that everybody sees', async (_, ending, type) => {
  const copied = localFiles.keep(await (await aPhoto()).blob(), `${PASTED}.${ending}`)
  const sent: string[] = []
  const upload = async (_path: string, form: FormData) => {
    sent.push((form.get('file') as File).type)
    return { code: 0, message: '', data: { url: '/uploads/images/a' } }
  }
  const { signal } = new AbortController()
  const row = messageRow({ seq: 1, type: 'image', mediaUrl: copied.path })
  await uploadPicture(row, { api: { upload }, signal, show() {}, spare() {} })
  expect(sent).toEqual([type])
})
