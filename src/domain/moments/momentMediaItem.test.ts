import { expect, test } from 'vitest'
import { apiOrigin } from '@/core/constants/hosts'
import { messageContentOf } from '@/domain/messages/outbox/messageContentOf'
import { momentMediaItem } from './momentMediaItem'

test('a photo of a moment is the same favourite on every device, and can be forwarded', async () => {
  const source = '/uploads/images/hut.PNG'
  const photo = await momentMediaItem({ source, isVideo: false })
  const video = await momentMediaItem({ source: apiOrigin + source, isVideo: true })
  expect(photo?.id).toMatch(/^moment:image:[0-9a-f]{64}$/)
  expect(video?.id).toBe(photo?.id.replace('image', 'video'))
  expect(messageContentOf(photo!)?.media).toMatchObject({
    url: apiOrigin + source,
    mimeType: 'image/png',
  })
})

test.each(['https://me:secret@elsewhere.com/a.png', ''])(
  'an address like "%s" is not used',
  async (source) => {
    expect(await momentMediaItem({ source, isVideo: false })).toBeUndefined()
  },
)
