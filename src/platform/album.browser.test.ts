import { expect, test, vi } from 'vitest'
import { fakeShell } from '@/testing/fakeShell'

test('a photo goes into an album of its own, which is made when it is missing', async () => {
  const albums: object[] = []
  const savePhoto = vi.fn()
  fakeShell('android', {
    Media: {
      getAlbums: () => ({ albums }),
      createAlbum: ({ name }) => void albums.push({ name, identifier: `/albums/${name}` }),
      savePhoto,
    },
  })
  const { saveToAlbum } = await import('./album')
  await saveToAlbum(new Blob(['cat'], { type: 'image/png' }))
  const item = { path: 'data:image/png;base64,Y2F0', albumIdentifier: '/albums/Brindo' }
  expect(savePhoto).toHaveBeenCalledWith(expect.objectContaining(item))
})
