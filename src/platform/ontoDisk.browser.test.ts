import { expect, test } from 'vitest'
import { keyValueStore } from './KeyValueStore'
import { ontoDisk } from './ontoDisk'

test('bytes on the disk are still the same, and nothing stays there under a name', async () => {
  const [film, song] = await Promise.all([
    ontoDisk(new Blob(['film'], { type: 'video/mp4' })),
    ontoDisk(new Blob(['song'])),
  ])
  expect([await film.text(), film.type, await song.text()]).toEqual(['film', 'video/mp4', 'song'])
  expect(await keyValueStore('files').keys()).not.toContain('passing')
})
