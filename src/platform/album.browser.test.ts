import { expect, test, vi } from 'vitest'
import { fakeShell } from '@/testing/fakeShell'

const MEBIBYTE = 1024 * 1024

const albums: object[] = []
const pieces: string[] = []
const media = {
  getAlbums: () => ({ albums }),
  createAlbum: ({ name }: Record<string, string>) =>
    void albums.push({ name, identifier: `/albums/${name}` }),
  savePhoto: vi.fn(),
  saveVideo: vi.fn(),
}
const filesystem = {
  rmdir: vi.fn(),
  writeFile: () => {},
  appendFile: ({ data }: Record<string, string>) => void pieces.push(data!),
  getUri: ({ path }: Record<string, string>) => ({ uri: `file:///cache/${path}` }),
}
fakeShell('android', { Media: media, Filesystem: filesystem })
const { saveToAlbum } = await import('./album')

test('a photo goes into an album of its own, which is made when it is missing', async () => {
  await saveToAlbum(new Blob(['cat'], { type: 'image/png' }))
  const item = { path: 'data:image/png;base64,Y2F0', albumIdentifier: '/albums/Brindo' }
  expect(media.savePhoto).toHaveBeenCalledWith(expect.objectContaining(item))
})

test('a video goes there piece by piece, and leaves no copy behind', async () => {
  media.saveVideo.mockImplementation(() => expect(filesystem.rmdir).toHaveBeenCalledTimes(1))
  await saveToAlbum(new Blob([new Uint8Array(4 * MEBIBYTE)], { type: 'video/quicktime' }))
  expect(pieces.map((piece) => atob(piece).length)).toEqual([3 * MEBIBYTE, MEBIBYTE])
  const path = expect.stringMatching(/^file:.*\/Brindo_\d+\.mov$/)
  expect(media.saveVideo).toHaveBeenCalledWith(expect.objectContaining({ path }))
  expect(filesystem.rmdir).toHaveBeenCalledTimes(2)
})
