import { expect, test } from 'vitest'
import { openPicture, type PictureSize } from './openPicture'

const asItIs = (size: PictureSize) => size

async function draw(width: number, height: number): Promise<Blob> {
  const canvas = new OffscreenCanvas(width, height)
  canvas.getContext('2d')?.fillRect(0, 0, width, height)
  return canvas.convertToBlob()
}

test('a picture above the limit is made smaller', async () => {
  const picture = await draw(40, 20)
  expect(await openPicture(picture, asItIs)).toMatchObject({ width: 40, height: 20 })
  const limit = ({ width, height }: PictureSize) =>
    width > 10 ? { width: 10, height: 5 } : { width, height }
  expect(await openPicture(picture, limit)).toMatchObject({ width: 10, height: 5 })
})

test('its address ends when it is closed', async () => {
  const picture = await openPicture(await draw(4, 4), asItIs)
  expect((await fetch(picture.url)).ok).toBe(true)
  picture.close()
  await expect(fetch(picture.url)).rejects.toThrow()
})

test('anything else is no picture', async () => {
  await expect(openPicture(new Blob(['text']), asItIs)).rejects.toThrow('No picture')
})
